namespace Marchwyn.Tutorial;

/// <summary>Starts and skips the parts of the tutorial, and reports its milestones.</summary>
public sealed partial class TutorialController
{
    private const string IslandTourKey = "HasSeenIslandTour";

    /// <summary>Continues the tutorial at app start.</summary>
    public void StartTutorial()
    {
        switch (CurrentTutorialStep)
        {
            case <= TutorialSteps.FirstFights:
                StartInGameTutorial();
                break;
            case <= TutorialSteps.SkillCardTutorial:
                StartMenuTutorial(afterGameStart: true);
                break;
            case TutorialSteps.MissionTutorial:
                StartMissionTutorial();
                break;
        }
    }

    public void StartInGameTutorial()
    {
        SaveController.Commit(() =>
        {
            CurrentTutorialStep = TutorialSteps.IntroMatch;
            Level.ResetLevel();
            SkillCardController.Instance.ResetSelectedSkills();
            SkillCardController.Instance.RemoveAllSkillCards();
        });
        MainUIController.Instance.OpenScreen(GameScreen.Battle);
        AnalyticsController.Instance.LogEvent(TrackingState.Event.TutorialStarted);
        NetworkController.Instance.SwitchToOfflineMode();
        NetworkController.Instance.CreateTutorialRoom();
    }

    /// <summary>Puts the profile into the state that the menu lessons count on, and leaves for the main screen.</summary>
    public void StartMenuTutorial(bool afterGameStart)
    {
        SaveController.Commit(() =>
        {
            CurrentTutorialStep = TutorialSteps.ChestTutorial;
            ResetLevel(Level.GetRequiredXpForLevel(2) + Level.GetRequiredXpForLevel(3) / 5);
            QuestController.Instance.ResetQuests();
            // the reset has put the level quests back to level 1
            QuestController.Instance.CheckQuests(QuestType.Unlock, QuestTargetType.Level, Level.PlayerLevel);
            ResetWallets();
            ChestController.Instance.AddTutorialChest();
            GameController.Instance.SetTutorialGameResultValues();
            if (afterGameStart)
                ResetCards();
            LeaveArena();
        });
        GameController.Instance.CancelGame(forceCancel: true, skipWaitingTime: false);
    }

    public void SkipTutorial()
    {
        // the later lessons are skipped one by one: the player has a level and wallets to lose by then
        if (IsPlayingHeroTutorial || CurrentTutorialStep > TutorialSteps.MissionTutorial)
        {
            SkipLateLesson();
            return;
        }
        SaveController.Commit(() =>
        {
            ResetLevel(Level.GetRequiredXpForLevel(2));
            ResetWallets();
            LeaveArena();
        });
        GameController.Instance.CancelGame(forceCancel: true, skipWaitingTime: false);
        CurrentTutorialStep = TutorialSteps.MissionTutorial;
        // a player who skips the first fights has not chosen them yet
        EquipLessonCards();
        GoOnline();
    }

    [PublicAPI]
    public void SkipTutorialAfterInvoke()
    {
        SkipTutorial();
        HideLogoAnimationCanvas();
    }

    public void HideLogoAnimationCanvas() => LogoAnimationCanvas.Instance.GoToIdleAfterTutorialSceneLoaded();

    public void StartQuestTutorial()
    {
        CurrentDialogIndex = TutorialDialogs.OpenQuests;
        QuestController.Instance.ResetQuests();
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }

    /// <summary>Starts the match of the mission tutorial.</summary>
    public void StartMissionTutorial()
    {
        IsWaitingForMissionTutorialMatchStart = false;
        // the match will be refused with a popup; the battle button behind it tries again
        if (!GameServer.IsReachable)
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
        NetworkController.Instance.StartBattle("");
    }

    [PublicAPI]
    public void StartHeroTutorial()
    {
        if (!CanStartHeroTutorial())
            return;
        IsPlayingHeroTutorial = true;
        Show(TutorialDialogs.HeroesUnlocked);
    }

    /// <summary>Introduces the league. After a restart it goes on behind the tour of the islands.</summary>
    public void StartLeagueTutorial()
    {
        if (IsInTutorial || IsLeagueTutorialFinished())
            return;
        if (Preferences.GetBool(IslandTourKey))
        {
            Show(TutorialDialogs.OpenLeague);
            return;
        }
        TrackTutorialStepStarted(40, "startLeague");
        StartRoutine(LoadZurazDialogAndStartLeagueTutorial(TutorialDialogs.LeagueBegins));
    }

    public void FinishIslandTour()
    {
        SaveController.Commit(static () => Preferences.Set(IslandTourKey, true));
        Show(TutorialDialogs.OpenLeague);
    }

    /// <param name="step">A milestone's number, which is not one of the <see cref="TutorialSteps"/>.</param>
    public void TrackTutorialStepStarted(int step, string description) =>
        AnalyticsController.Instance.LogAnalyticsEvent("tutorialStarted", DescribeMilestone(step, description));

    public void TrackTutorialStepEnded(int step, string description, string uiLocation)
    {
        var parameters = DescribeMilestone(step, description);
        parameters["UILocation"] = uiLocation;
        if (SocialLoginController.Instance.IsLoggedInSocial)
            parameters["socialRewarded"] = Balancing.Instance.SocialConnectOneTimeReward.RewardValue;
        AnalyticsController.Instance.LogAnalyticsEvent("tutorialEnded", parameters);
    }

    private static Dictionary<string, object> DescribeMilestone(int step, string description)
    {
        Dictionary<string, object> parameters = new()
        {
            ["tutorialStep"] = step,
            ["tutorialDescription"] = description,
        };
        if (Player.Instance.PlayerName is { Length: > 0 } name)
            parameters["playerName"] = name;
        return parameters;
    }

    private static void ResetLevel(int xp)
    {
        Level.ResetLevel();
        Level.AddXp(xp);
    }

    private static void ResetWallets()
    {
        CurrencyGold.RemoveGold(CurrencyGold.Gold, SinkType.Tutorial);
        CurrencyGold.AddGold(Balancing.Instance.GoldAtStart);
        CurrencyRuby.RemoveRubies(CurrencyRuby.Rubies, SinkType.Tutorial);
        CurrencyRuby.AddRubies(Balancing.Instance.RubiesAtStart);
        CurrencyGlobe.RemoveGlobes(CurrencyGlobe.Globes, SinkType.Tutorial);
        CurrencyGlobe.AddGlobes(Balancing.Instance.GlobesAtStart);
    }

    private static void ResetCards()
    {
        var cards = SkillCardController.Instance;
        // a card that is still upgrading would lack the button that the lesson points at
        cards.GetAllSkillDatas().ForEach(static card => card.FinishUpgrade());
        cards.RemoveAllSkillCards();
        foreach (int id in LessonCards)
            cards.AddSkillCardToInventory(id, CopiesOfLessonCards, refillHealth: false);
        EquipLessonCards();
    }

    /// <summary>A slot that is taken keeps its card.</summary>
    private static void EquipLessonCards()
    {
        var cards = SkillCardController.Instance;
        foreach (int id in LessonCards)
            cards.AddSkillToSelection(cards.GetSkillDataById(id));
    }

    private void SkipLateLesson()
    {
        SaveController.Commit(() =>
        {
            if (IsPlayingHeroTutorial)
                (HasPlayedHeroTutorial, IsPlayingHeroTutorial) = (true, false);
            else
                CurrentTutorialStep = TutorialSteps.Finished;
        });
        MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
    }
}
