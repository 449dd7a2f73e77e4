/*
 * Switches between a waiting and a running panel by the league data's IsRunning flag. Init does
 * this on enabling and on each league update, and has the running panel's row filled with the
 * player's score and rank. Closing a feedback screen during the OpenLeague dialog also brings up
 * the tutorial finger, which the next Init hides again.
 */
namespace Marchwyn.UI;

/// <summary>The main screen's league tile: the player's place while a league runs.</summary>
public sealed class UIMainMenuLeague : Component
{
    public SceneObject WaitingPanel { get; set; }
    public SceneObject RunningPanel { get; set; }
    public UILeagueGridEntry LeagueGridEntry { get; set; }
    public Button Button { get; set; }
    public SceneObject TutorialFingerObject { get; set; }

    private static LeagueDataController League => LeagueDataController.Instance;

    public void ActionOnOpenLeague()
    {
        // A league that can be finished leads to its result popup, and the league screen opens
        // only when there is none to finish.
        if (League.CanFinishLeague)
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.LeagueFinished);
        else
            MainUIController.Instance.OpenLeague();
    }

    public void Init(LeagueDataEntry entry)
    {
        TutorialFingerObject.SetActive(false);
        WaitingPanel.SetActive(!entry.IsRunning);
        RunningPanel.SetActive(entry.IsRunning);
        Button.IsInteractable = true;
        if (entry.IsRunning)
            InitRunningPanel();
    }

    public void InitRunningPanel()
    {
        int rank = League.GetCurrentPlayerRank();
        // The last advancing place still counts as LevelUp, since the comparison includes
        // AdvancingPlaces itself.
        var state =
            rank <= UILeagueGridEntry.AdvancingPlaces
                ? LeagueDataController.LeaguePlayerState.LevelUp
                : LeagueDataController.LeaguePlayerState.Stay;
        LeagueGridEntry.Init(League.GetPlayerScoreEntry().GetLeaguePlayer(), rank, state, isLeagueRunning: true);
    }

    protected override void Enabled()
    {
        Init(League.CurrentLeagueData);
        LeagueDataController.OnLeagueDataUpdated += Init;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
    }

    protected override void Disabled()
    {
        LeagueDataController.OnLeagueDataUpdated -= Init;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
    }

    private void HandleOnFeedbackScreenClosed()
    {
        if (TutorialController.Instance.CurrentDialogIndex != TutorialDialogs.OpenLeague)
            return;
        Init(League.CurrentLeagueData);
        // Has to come after Init, which switches the finger off.
        TutorialFingerObject.SetActive(true);
    }
}
