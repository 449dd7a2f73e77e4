namespace Marchwyn.Profile;

/// <summary>A new player's first league. It runs on the device, against bots that always stay behind him.</summary>
public sealed partial class LeagueDataController
{
    internal const string BotLeagueKey = "BotLeague";
    internal const string LeagueTutorialKey = "HasStartedLeagueTutorial";
    private const string BotLeagueScoreKey = "PlayerBotLeagueScore";
    private const string LadderKey = "IsBotLeagueLadderDue";
    private const string NotificationKey = "LastBotLeagueEndNotificationId";
    private const int BotCount = 99;
    private const int FirstBotId = 10;
    private const int BotLevel = 2;
    private const int BotScoreStep = 50;
    private const int BotLeagueAdvanceZone = 10;

    private int? remindedEndTime;
    private Routine? botLeagueLadder;

    public bool IsBotLeagueActive { get; private set; }

    /// <summary>Before that, no other league counts. A player who has skipped the tutorial never plays it.</summary>
    private static bool HasBotLeagueBegun =>
        Preferences.GetBool(LeagueTutorialKey) || TutorialController.Instance.IsLeagueTutorialFinished();

    /// <summary>Starts it once: the tutorial asks again after the first match, whose points must stay.</summary>
    public void StartBotLeague() =>
        SaveController.Commit(() =>
        {
            DebugController.Log("#### StartBotLeague - isBotLeagueActive: " + IsBotLeagueActive);
            if (Preferences.GetBool(LeagueTutorialKey))
            {
                RefreshBotLeague();
                RaiseUpdated();
                return;
            }
            IsBotLeagueActive = true;
            Preferences.Set(LeagueTutorialKey, true);
            CreateBotLeagueData();
        });

    public void RefreshBotLeague() => UpdateBotLeague(0);

    /// <summary>Adds a match's points, and ends the league if its time is up.</summary>
    public void UpdateBotLeague(int score)
    {
        DebugController.Log("#### UpdateBotLeague - isBotLeagueActive: " + IsBotLeagueActive);
        if (!IsBotLeagueActive)
            return;
        DebugController.Log("Current league time left: " + CurrentLeagueData.TimeLeft);
        SaveController.Commit(() =>
        {
            int total = (int)Math.Clamp((long)Preferences.GetInt(BotLeagueScoreKey) + score, 0, int.MaxValue);
            Preferences.Set(BotLeagueScoreKey, total);
            SetBotTable(total);
            if (CurrentLeagueData.TimeLeft <= TimeSpan.Zero)
                EndBotLeague();
        });
        RaiseUpdated();
    }

    public void CreateBotLeagueData()
    {
        int now = Helpers.UnixTimestampFromDateTime(CountdownClock.Now);
        CurrentPlayerStage = 0;
        CurrentLeagueData = new LeagueDataEntry(LeagueDataEntry.BotLeagueID)
        {
            IsRunning = true,
            StartTime = now,
            EndTime = now + Balancing.Instance.BotLeagueDurationInSec,
            AdvanceZone = BotLeagueAdvanceZone,
        };
        SetBotTable(0);
        RaiseUpdated();
    }

    public void UpdateBotScoreEntries(List<ScoreEntry> scoreEntries, int playerScore)
    {
        scoreEntries.Clear();
        scoreEntries.Add(
            new ScoreEntry(GameState.Instance.UserIdFromServer)
            {
                Username = Player.Instance.PlayerName,
                Score = playerScore,
                Level = Level.PlayerLevel,
                PrestigeLevel = Level.PrestigeLevel,
            }
        );
        // the same numbers for the whole league: a rival never loses points
        var random = new RandomNumbers(CurrentLeagueData.StartTime);
        for (int bot = 0; bot < BotCount; bot++)
        {
            int best = playerScore - BotScoreStep * bot - 2;
            // each has his own gains, or all would have won what the player has just won
            int gain = 10 * random.Range(1, BotScoreStep / 10);
            scoreEntries.Add(
                new ScoreEntry($"{FirstBotId - bot}")
                {
                    Username = GetRivalName(bot),
                    Score = Math.Max(best - best % gain, 0),
                    Level = BotLevel,
                }
            );
        }
    }

    /// <summary>A rival who would have the player's own name gets a spare one.</summary>
    private static string GetRivalName(int bot)
    {
        string name = BotNames.BotNicknames[bot];
        bool isPlayers = name.Equals(Player.Instance.PlayerName, StringComparison.OrdinalIgnoreCase);
        return isPlayers ? BotNames.BotNicknames[BotCount] : name;
    }

    public void PlayBotLeagueFinished()
    {
        ReportPromotion();
        Preferences.Set(LadderKey, true);
        StartShowingBotLeagueLadder();
    }

    public void SetBotLeagueEndLocalNotification()
    {
        int seconds = (int)CurrentLeagueData.TimeLeft.TotalSeconds;
        if (
            LocalNotificationController.Instance is not { } notifications
            || !OptionController.Instance.IsNotificationActivate
            || !IsBotLeagueActive
            || seconds < 1
        )
            return;
        int lastId = Preferences.GetInt(NotificationKey, LocalNotificationController.NoNotification);
        if (lastId != LocalNotificationController.NoNotification)
            notifications.DeleteNotificationByID(lastId);
        int id = notifications.SetLocalNotification(
            Helpers.GetLocalizedString("Push.BotLeague.End.Title"),
            Helpers.GetLocalizedString("Push.BotLeague.End.Description"),
            seconds
        );
        Preferences.Set(NotificationKey, id);
        remindedEndTime = CurrentLeagueData.EndTime;
    }

    // the notification service forgets all reminders whenever the player comes back
    protected override void AppPaused(bool paused)
    {
        if (paused)
            SetBotLeagueEndLocalNotification();
    }

    private void HandleOnNotificationsCleared() => remindedEndTime = null;

    private void SetBotTable(int playerScore)
    {
        List<ScoreEntry> rows = [];
        UpdateBotScoreEntries(rows, playerScore);
        CurrentLeagueData = CurrentLeagueData with { Scores = rows };
    }

    private void EndBotLeague()
    {
        CurrentLeagueData = CurrentLeagueData with { IsRunning = false, LastLeagueRank = 1 };
        if (FinishedLeagueData.Scores.Count == 0)
            FinishedLeagueData = CurrentLeagueData;
        IsBotLeagueActive = false;
        // every account begins there, so the map need not wait for the server
        CurrentPlayerStage = 1;
        SetSeenLeagueStartCutscene(false);
        PlayBotLeagueFinished();
        AskForLeagueAndGifts();
    }

    /// <summary>Also at the next start, if the game has ended before the ladder showed.</summary>
    private void StartShowingBotLeagueLadder()
    {
        if (Preferences.GetBool(LadderKey) && botLeagueLadder is not { IsDone: false })
            botLeagueLadder = StartRoutine(ShowBotLeagueLadder());
    }

    private IEnumerator<Wait> ShowBotLeagueLadder()
    {
        yield return Wait.Until(AreMenusFree, PollSeconds);
        IsShowingResult = true;
        yield return StartRoutine(ShowLadder(LeagueFinishedState.Promotion, 0, 1));
        SaveController.Commit(static () => Preferences.Delete(LadderKey));
        IsShowingResult = false;
    }
}
