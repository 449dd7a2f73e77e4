/*
 * Loads the balancing data, the additional scenes and the save in that order, then branches on the
 * current tutorial step. An early step starts the tutorial and ends the routine; a later one opens
 * the main screen and works through a possible push notification, finished offers and pending
 * screens. Started launches this sequence once as a routine, and AppPaused takes over the league
 * check on resume after the sequence has run to its end.
 */
namespace Marchwyn.Core;

/// <summary>Runs the start sequence, from the first frame to the first interactive screen.</summary>
public sealed partial class AppStartController : Component
{
    private const float PollSeconds = 0.1f;

    /// <summary>
    /// Set as the last step of StartGame. The tutorial branch leaves the routine earlier, so after
    /// it the flag stays false and AppPaused returns at once.
    /// </summary>
    private bool isStartflowFinished;

    public static AppStartController Instance { get; private set; }

    protected override void Created() => Instance = this;

    protected override void Started() => StartRoutine(StartGame());

    protected override void AppPaused(bool paused)
    {
        if (paused || !isStartflowFinished || MainUIController.Instance.CurrentGameScreen != GameScreen.MainScreen)
            return;
        // the league may have ended meanwhile
        if (LeagueDataController.Instance.CurrentLeagueData.IsRunning)
            StartRoutine(LeagueDataController.Instance.CheckLeagueResultCutscene(true, true));
    }

    private IEnumerator<Wait> StartGame()
    {
        // Yielding a started routine holds the sequence until that routine ends, so the additional
        // scenes begin to load only after the balancing step.
        yield return StartRoutine(Balancing.Instance.LoadBalancingData(false));
        DebugController.Log("Balancing Loaded");
        yield return StartRoutine(LogoAnimationCanvas.Instance.LoadAdditionalScenes());
        DebugController.Log("Additional Scenes loaded");
        SaveController.Instance.LoadSave();

        // the mission tutorial's match is also started by the tutorial
        if (TutorialController.Instance.CurrentTutorialStep <= TutorialSteps.MissionTutorial)
        {
            TutorialController.Instance.StartTutorial();
            yield break;
        }
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        bool isStartedOverNotification = PushNotificationController.Instance.IsStartedOverNotification();
        DebugController.Log("#AppStartController IsStartedOverNotification: " + isStartedOverNotification);
        // Waiting here holds back the offers and pending screens until the feedback screens that
        // the notification opened are closed.
        if (isStartedOverNotification)
            yield return StartRoutine(HandleNotification());
        OfferController.Instance.CheckFinishedOffers();
        yield return StartRoutine(ShowPendingScreens());
        isStartflowFinished = true;
    }

    /// <summary>Handles the push notification before other screens can cover its popup.</summary>
    private static IEnumerator<Wait> HandleNotification()
    {
        yield return PushNotificationController.Instance.StartRoutine(
            PushNotificationController.Instance.HandleStartViaNotification()
        );
        yield return Wait.Seconds(1);
        yield return Wait.Until(static () => !UIFeedbackController.Instance.IsAnyFeedbackScreenOpen(), PollSeconds);
    }

    private IEnumerator<Wait> ShowPendingScreens()
    {
        // gifts first, or the next popup would replace theirs
        if (DailyRewardController.Instance.IsShowingRewards)
            yield return Wait.Until(static () => !DailyRewardController.Instance.IsShowingRewards, PollSeconds);
        // a push message may have started a match
        bool isInMatch = MainUIController.Instance.CurrentGameScreen is GameScreen.Loading or GameScreen.Battle;
        // Only one branch runs, so opening the hero screen skips the league steps for this start.
        // During a match or a level celebration the hero screen is not opened, but one of the two
        // league branches still runs.
        if (
            !isInMatch
            && !UIFeedbackController.Instance.IsCelebratingLevel
            && TutorialController.Instance.CanStartHeroTutorial()
        )
            MainUIController.Instance.OpenScreen(GameScreen.Hero);
        else if (LeagueDataController.Instance.IsBotLeagueActive)
            LeagueDataController.Instance.RefreshBotLeague();
        else
            yield return StartRoutine(LeagueDataController.Instance.CheckLeagueResultCutscene(true, true));
    }
}
