/*
 * Plays a season's start or finish inside the feedback popup. PlayStart and PlayFinish open it
 * with the arena, the result and the kind of scene, which Init turns back into typed arguments for
 * InitCutscene. Either branch fills its panels and starts a routine that ends in ActionContinue,
 * the exit that GoBack uses too. The field isStart tells this exit which kind is closing, and
 * Reset hides the panels on disabling, ready for the next scene.
 */
namespace Marchwyn.UI;

/// <summary>
/// The cut scenes of a season's start and end. They run as a full-screen popup, so that other popups wait for them.
/// </summary>
public sealed class UICutSceneArena : Component, IFeedbackPanel, IBackHandler
{
    /// <summary>A season that ends sooner gets no start scene.</summary>
    public static readonly TimeSpan MinTimeLeft = TimeSpan.FromSeconds(7);

    /// <summary>
    /// Whole seconds, as the countdown is rewritten once a second. It has to stay below
    /// MinTimeLeft: a season with 7 seconds left still has about 3 when the scene ends.
    /// </summary>
    private const int StartSeconds = 4;
    private const float WonSeconds = 13;
    private const float LostSeconds = 10.5f;
    private const float RewardAfterSeconds = 5;

    public static event Action? OnLeagueStarted;
    public static event Action? OnLeagueWon;
    public static event Action? OnLeagueFailed;

    private bool isStart;

    public Animator Animator { get; set; }
    public SceneObject GoLeagueStarted { get; set; }
    public SceneObject GoLeagueSuccessful { get; set; }
    public SceneObject GoLeagueFailed { get; set; }

    /// <summary>What both endings show: the island, the podium and the player's place.</summary>
    public SceneObject GoLeagueFinished { get; set; }

    /// <summary>The local player after a lost season; the winners stand on the podium.</summary>
    public IdleUnitAnimator OwnFigure { get; set; }
    public Image ImageArena { get; set; }
    public Image ImageArenaStarted { get; set; }
    public Text TextArenaResult { get; set; }
    public Text TextArenaStarted { get; set; }
    public Text TextRank { get; set; }
    public Text TextLeagueEndTimer { get; set; }

    private static LeagueDataController League => LeagueDataController.Instance;
    private static UIFeedbackController Popups => UIFeedbackController.Instance;
    private static bool IsOpen => Popups.CurrentFeedbackScreen == FeedbackScreen.LeagueCutScene;

    public static void PlayStart(int arena) =>
        Popups.OpenFeedbackScreen(FeedbackScreen.LeagueCutScene, $"{arena}", false, true);

    /// <summary>Plays the finish cut scene, and ends when it has closed.</summary>
    public static IEnumerator<Wait> PlayFinish(int arena, bool won)
    {
        Popups.OpenFeedbackScreen(FeedbackScreen.LeagueCutScene, $"{arena}", won, false);
        // Watches the popup controller as a whole, so anything else that keeps it busy holds up
        // the caller too.
        yield return Wait.Until(static () => !Popups.IsBusy);
    }

    /// <summary>
    /// A flag that is missing or not a bool counts as false, so without flags this would be the
    /// finish scene of a lost season.
    /// </summary>
    public void Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3) =>
        InitCutscene($"{param1}", param2 is true, param3 is true);

    public void InitCutscene(string arena, bool won, bool start)
    {
        isStart = start;
        // int.Parse throws on text that is not a whole number, so the arena must be a stage number
        // in text form, as both Play methods pass it.
        ImageArena.Sprite = LeagueDisplay.FindIsland(int.Parse(arena));
        if (start)
            InitStartCutscene(arena);
        else
            InitFinishCutscene(arena, won);
    }

    public void InitStartCutscene(string arena)
    {
        // Set at the opening, not at the end, so that LeagueSeasonWatcher does not present the
        // season again after a scene that was closed early or skipped.
        League.SetSeenLeagueStartCutscene(true);
        ImageArenaStarted.Sprite = LeagueDisplay.FindIsland(int.Parse(arena));
        TextArenaStarted.Value = LeagueDisplay.GetIslandName(int.Parse(arena));
        GoLeagueStarted.SetActive(true);
        StartRoutine(StartAnimation());
    }

    public void InitFinishCutscene(string arena, bool leagueUp)
    {
        GoLeagueFinished.SetActive(true);
        (leagueUp ? GoLeagueSuccessful : GoLeagueFailed).SetActive(true);
        if (!leagueUp)
            OwnFigure.ShowUnit(PlayerPortraits.GetUnit(PlayerPortraits.Own));
        TextArenaResult.Value = Helpers
            .GetLocalizedString(leagueUp ? "Cutscene.Finished.Won.Desc" : "Cutscene.Finished.Lose.Title")
            .Replace("[value]", arena)
            .Replace("[name]", LeagueDisplay.GetIslandName(int.Parse(arena)));
        TextRank.Value = Helpers
            .GetLocalizedString("Cutscene.Finished.Rank")
            .Replace("[value]", $"{League.CurrentLeagueData.LastLeagueRank}");
        Animator.SetTrigger("StartIntro");
        Animator.SetTrigger(leagueUp ? "StartSuccess" : "StartFailed");
        (leagueUp ? OnLeagueWon : OnLeagueFailed)?.Invoke();
        StartRoutine(StartFinishAnimation(leagueUp ? WonSeconds : LostSeconds, leagueUp));
    }

    public IEnumerator<Wait> StartAnimation()
    {
        // PlayStart does not check the time itself, so a scene that opens with less than 7 seconds
        // left skips its animation and closes after one frame.
        if (League.CurrentLeagueData.TimeLeft < MinTimeLeft)
            // the popup counts as open, and can be closed, once its Init has returned
            yield return Wait.EndOfFrame;
        else
        {
            Animator.SetTrigger("StartLeague");
            OnLeagueStarted?.Invoke();
            // Writes the time left at 0, 1, 2 and 3 seconds, and leaves the loop one second after
            // the last.
            for (int second = 0; second < StartSeconds; second++)
            {
                TextLeagueEndTimer.Value = Helpers.GetTimeStringFromTimeSpan(League.CurrentLeagueData.TimeLeft);
                yield return Wait.Seconds(1);
            }
        }
        ActionContinue();
    }

    public IEnumerator<Wait> StartFinishAnimation(float waitForInSeconds, bool leagueUp)
    {
        // Comes ahead of the first wait, so leaving the scene early does not lose the event.
        LeagueEndTracking();
        yield return Wait.Seconds(RewardAfterSeconds);
        if (leagueUp)
            League.GetAndAddRankReward();
        // The reward's delay is part of the total: 13 - 5 = 8 seconds remain after a win, and 10.5
        // - 5 = 5.5 after a loss. A total below RewardAfterSeconds would make this negative.
        yield return Wait.Seconds(waitForInSeconds - RewardAfterSeconds);
        ActionContinue();
    }

    /// <summary>Ends the scene, also early. The league controller then pays what is unpaid, and shows the ladder.</summary>
    public void ActionContinue()
    {
        // The routine's end and the back button both come here, so a call that arrives when
        // another popup is current must not close that one.
        if (!IsOpen)
            return;
        // A start scene closes and makes sure that the league screen is open. A finish at the
        // highest stage closes the popup only and leaves the current screen as it is. Any other
        // finish also asks the server for league data before it closes.
        if (isStart)
            Close();
        else if (League.HasReachedHighestStage())
            Popups.CloseFeedbackScreen();
        else
        {
            ServerCommunicationController.Instance.GetLeagueData(true);
            Close();
        }
    }

    public void GoBack() => ActionContinue();

    /// <summary>
    /// Takes the scores and the league's id from the finished season, but the final position from
    /// LastLeagueRank in the current data.
    /// </summary>
    public void LeagueEndTracking()
    {
        // the current group is already the next season's
        var finished = League.FinishedLeagueData;
        AnalyticsController.Instance.LogAnalyticsEvent(
            "leagueEnd",
            new Dictionary<string, object>
            {
                ["userLevel"] = Level.PlayerLevel,
                ["userXP"] = Level.CurrentXp,
                ["leagueRank"] = League.CurrentPlayerStage,
                ["leagueFinalPosition"] = League.CurrentLeagueData.LastLeagueRank,
                ["leagueScores"] = string.Join(',', finished.Scores.Select(static row => row.Score)),
                ["userLeagueScore"] = finished
                    .Scores.FirstOrDefault(static row => LeagueDisplay.IsLocalPlayer(row.UserId))
                    .Score,
                ["leagueID"] = finished.LeagueID,
            }
        );
    }

    public void Close()
    {
        Popups.CloseFeedbackScreen();
        // LeagueSeasonWatcher starts the scene from the league screen itself, which then need not
        // be opened again.
        if (MainUIController.Instance.CurrentGameScreen != GameScreen.League)
            MainUIController.Instance.OpenLeague();
    }

    public void Reset()
    {
        Animator.SetTrigger("StartIdle");
        // The Init methods only switch panels on. Without this, a lost season shown after a won
        // one would have both endings active at once.
        foreach (var panel in (SceneObject[])[GoLeagueStarted, GoLeagueSuccessful, GoLeagueFailed, GoLeagueFinished])
            panel.SetActive(false);
        TextArenaResult.Value = "";
    }

    protected override void Disabled() => Reset();
}
