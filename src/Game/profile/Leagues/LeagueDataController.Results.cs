namespace Marchwyn.Profile;

/// <summary>Fetches the league, and shows and pays the end of a season.</summary>
public sealed partial class LeagueDataController
{
    private const string PaidPrestigeKey = "LastPrestigeLevelUpReceived";
    private const float PollSeconds = 0.1f;
    private const float SpinnerDelaySeconds = 0.4f;
    private const float FetchTimeoutSeconds = 10;

    private Routine? checkLeagueResultCutsceneTask;
    private Routine? resultsTask;
    private LeagueResult? shownResult;
    private bool leagueDataFetched;

    /// <summary>The cut scene or the ladder of a season's end is on screen. Other popups should wait for this.</summary>
    public bool IsShowingResult { get; private set; }

    /// <summary>The last league is won, and its prestige level is not taken yet.</summary>
    public bool CanFinishLeague =>
        HasReachedHighestStage() && GetPlayerScoreEntry().PrestigeLevel >= TakenPrestigeLevel;

    /// <summary>The prestige level is taken, but the backend has not led the champion back to the first league yet.</summary>
    public bool IsLeavingLastLeague => HasReachedHighestStage() && !CanFinishLeague;

    /// <summary>
    /// The prestige level that this server may be told. A higher level sends its champion back to the first league, so
    /// one that he has taken on another server must wait until he takes his prestige here too.
    /// </summary>
    internal int ReportedPrestigeLevel => CanFinishLeague ? GetPlayerScoreEntry().PrestigeLevel : Level.PrestigeLevel;

    private static string TakenPrestigeKey => BackendAddress.GetKey("TakenPrestigeLevel");

    /// <summary>What was last taken on this server, which may not have heard of it. A cloud save may be behind.</summary>
    private static int TakenPrestigeLevel => Math.Min(Preferences.GetInt(TakenPrestigeKey), Level.PrestigeLevel);

    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    public void RefreshLeagueData(bool forceUpdate)
    {
        // a player who has put off the choice of a name, or found the server down, gets his next chance here
        if (!IsBotLeagueActive)
            SaveController.Instance.RegisterPlayer();
        if (checkLeagueResultCutsceneTask is not { IsDone: false })
            StartRoutine(CheckLeagueResultCutscene(forceUpdate, true));
    }

    /// <summary>Fetches the league, and ends when every waiting result has been shown.</summary>
    public IEnumerator<Wait> CheckLeagueResultCutscene(bool forceUpdate, bool isUpdateLeagueData)
    {
        if (CurrentLeagueData.IsRunning)
            forceUpdate |= CurrentLeagueData.TimeLeft <= TimeSpan.Zero || !HasSeenLeagueStartCutscene();
        if (checkLeagueResultCutsceneTask is not { IsDone: false })
            checkLeagueResultCutsceneTask = StartRoutine(DoCheckLeagueResultCutscene(forceUpdate, isUpdateLeagueData));
        yield return checkLeagueResultCutsceneTask;
        if (resultsTask is not null)
            yield return resultsTask;
    }

    /// <summary>Pays the waiting result and strikes it off. Returns the rubies, which are 0 on a second call.</summary>
    public int GetAndAddRankReward()
    {
        int rubies = 0;
        SaveController.Commit(() =>
        {
            if ((shownResult ?? PendingLeagueResults.First) is not { } result || !PendingLeagueResults.Remove(result))
                return;
            if (result.Advances)
                ReportPromotion();
            rubies = Balancing.Instance.LeagueRankRewards.ElementAtOrDefault(result.Position - 1);
            if (rubies > 0)
                Pay(new Reward(RewardType.Rubies, rubies, ""), "league:rubiesReward", "leagueRubiesReward");
            ApplyResult();
        });
        return rubies;
    }

    /// <summary>Pays for the last league, and opens the popup that raises the prestige level.</summary>
    public void FinishLeague()
    {
        if (!CanFinishLeague)
            return;
        if (Level.PrestigeLevel > Preferences.GetInt(PaidPrestigeKey, -1))
            SaveController.Commit(static () =>
            {
                Preferences.Set(PaidPrestigeKey, Level.PrestigeLevel);
                var globes = new Reward(RewardType.Globes, Balancing.Instance.LeagueFinishedManaReward, "");
                Pay(globes, "league:globesReward", "leagueGlobesReward");
            });
        Popups.OpenFeedbackScreen(FeedbackScreen.PrestigeLevelUp);
    }

    /// <summary>Raises the prestige level for the league that is won here.</summary>
    public static void TakePrestige() =>
        SaveController.Commit(static () =>
        {
            Level.IncreasePrestigeLevel();
            Preferences.Set(TakenPrestigeKey, Level.PrestigeLevel);
        });

    public void AlterCachedServerResponeAfterLeagueCutscene()
    {
        var cached = ServerCommunicationCache.GetCachedServerResponse(
            RequestType.LoadLeagueData,
            RequestMethodeType.Get
        );
        if (cached is not { ResponseData: { JsonData: { } reply } data })
            return;
        // the old one may be being saved
        var rest = new JSONObject();
        foreach (string name in reply.Names.Where(static name => name != "result"))
            rest[name] = reply[name];
        ServerCommunicationCache.AddOrUpdateCachedServerResponse(
            data with
            {
                JsonData = rest,
            },
            cached.ResponseCode,
            cached.RequestType,
            cached.RequestMethodeType
        );
    }

    private static void Pay(Reward reward, string transactionName, string productId)
    {
        Player.Instance.AddReward(reward);
        AnalyticsController.Instance.LogAnalyticsTransaction(
            new TransactionEvent(transactionName, productId, "LeagueFinished").Received(reward)
        );
    }

    private static void ReportPromotion() =>
        QuestController.Instance.CheckQuests(QuestType.Unlock, QuestTargetType.LeagueLevel, 1);

    private static bool IsNothingOpen() =>
        MainUIController.Instance.CurrentGameScreen is GameScreen.MainScreen or GameScreen.League
        && !Popups.IsBusy
        && !ZurazUIDialog.IsShown
        && !NetworkController.Instance.IsEnteringRoom;

    /// <summary>A popup that the player has not asked for can open now, without covering anything.</summary>
    internal static bool AreMenusFree() =>
        IsNothingOpen()
        && !Popups.IsCelebratingLevel
        && !DailyRewardController.Instance.IsShowingRewards
        && !Instance.IsShowingResult;

    private static IEnumerator<Wait> ShowLadder(LeagueFinishedState state, int last, int current)
    {
        yield return Wait.Until(IsNothingOpen);
        Popups.OpenFeedbackScreen(FeedbackScreen.LeagueDivision, state, last, current);
        yield return Wait.Until(static () => !Popups.IsBusy);
    }

    private IEnumerator<Wait> DoCheckLeagueResultCutscene(bool forceUpdate, bool isUpdateLeagueData)
    {
        DebugController.Log("#### DoCheckLeagueResultCutscene - isUpdateLeagueData: " + isUpdateLeagueData);
        if (IsBotLeagueActive)
            yield break;
        LastLeagueDataUpdateDateTime = TimeController.GetServerOrLocalUtcTime();
        leagueDataFetched = false;
        if (isUpdateLeagueData)
            UpdateLeagueData(forceUpdate);

        bool isSpinning = false;
        float start = Time.Now;
        while (Time.Now - start is < FetchTimeoutSeconds and var waited && IsFetching)
        {
            // the spinner blocks the menus, and only the league screen has to wait for the reply
            bool isWatched = MainUIController.Instance.CurrentGameScreen == GameScreen.League;
            SetSpinning(isWatched && waited >= SpinnerDelaySeconds);
            yield return Wait.Seconds(PollSeconds);
        }
        SetSpinning(false);
        // a result of an earlier run is shown without the server too
        StartShowingResults();

        void SetSpinning(bool spins)
        {
            if (spins != isSpinning)
                MainUIController.Instance.SetWaitingSpinner(
                    spins,
                    spins ? WaitingForType.ServerData : WaitingForType.None
                );
            isSpinning = spins;
        }
    }

    private bool IsFetching => !leagueDataFetched && Backend.IsWaitingFor(RequestType.LoadLeagueData);

    private void StartShowingResults()
    {
        if (resultsTask is not { IsDone: false } && PendingLeagueResults.First is not null)
            resultsTask = StartRoutine(ShowResults());
    }

    private IEnumerator<Wait> ShowResults()
    {
        while (PendingLeagueResults.First is not null)
        {
            yield return Wait.Until(AreMenusFree, PollSeconds);
            if (PendingLeagueResults.First is not { } result)
                break;
            (IsShowingResult, shownResult) = (true, result);
            yield return StartRoutine(ShowResult(result));
            (IsShowingResult, shownResult) = (false, null);
            AlterCachedServerResponeAfterLeagueCutscene();
            ApplyResult();
            RaiseUpdated();
        }
    }

    private IEnumerator<Wait> ShowResult(LeagueResult result)
    {
        ApplyResult();
        SetSeenLeagueStartCutscene(false);
        int last = GetLeagueIndexByLeagueString(result.Group.LeagueID);
        yield return StartRoutine(UICutSceneArena.PlayFinish(last, result.IsVictory));
        // the scene pays only a winner, and only if it is watched
        GetAndAddRankReward();
        yield return StartRoutine(ShowLadder(result.State, last, GetLeagueIndexByLeagueString(result.NextLeagueID)));
        // the victory that earns prestige may be among the results that still wait
        if (CanFinishLeague && PendingLeagueResults.First is null)
            Popups.OpenFeedbackScreen(FeedbackScreen.LeagueFinished);
        // the next cut scene must not start while the dialog box loads
        else if (AppStartController.Instance.ShowAppRatingDialog() is { } opening)
            yield return opening;
    }

    /// <summary>Copies the result that is shown, or else the next one, into the current group.</summary>
    private void ApplyResult()
    {
        var result = shownResult ?? PendingLeagueResults.First;
        CurrentLeagueData = CurrentLeagueData with
        {
            HasResult = result is not null,
            LeagueUp = result is { Advances: true },
            LeagueDown = result is { StepsDown: true },
            LastLeagueRank = result?.Position ?? CurrentLeagueData.LastLeagueRank,
        };
        if (result is not null)
            FinishedLeagueData = result.Group;
    }

    private void HandleOnServerRequestFailed(RequestType requestType, int responseCode)
    {
        // ends the check, which hides its spinner
        if (requestType == RequestType.LoadLeagueData)
            leagueDataFetched = true;
    }
}
