/*
 * Connects the tutorial to the game's static events and holds the steps after the arena: the
 * menus, the first real match and the league. A closed dialog is recorded in CurrentDialogIndex
 * and offered to the four Continue methods, which ask for the next dialog or hide the box. Where a
 * step ends with a hidden box, a later event such as a screen change, a finished mission or a call
 * from elsewhere picks the script up again. CurrentTutorialStep decides which events count and is
 * moved on when a part ends.
 */
namespace Marchwyn.Tutorial;

using static Marchwyn.Core.Enums.ZurazDialogCharacter;
using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>The script: which event opens which dialog, and what follows when it closes.</summary>
public sealed partial class TutorialController
{
    /// <summary>
    /// Sent as the UILocation of milestones that end in the arena.
    /// </summary>
    private const string InGame = "InGame";

    // The controller is never disabled: as the first listener of the dialog box it sets the stage for all others.
    protected override void Enabled()
    {
        // These events are static and hold on to this controller, so each subscription needs its
        // counterpart in Disabled.
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
        UIHeroSkillSummonDetails.OnHeroSummoned += HandleOnHeroSummoned;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        SwarmController.OnSwarmHitByDragon += HandleOnSwarmHitByDragon;
        SwarmController.OnSwarmHitBySword += HandleOnSwarmHitBySword;
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
    }

    protected override void Disabled()
    {
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
        UIHeroSkillSummonDetails.OnHeroSummoned -= HandleOnHeroSummoned;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        SwarmController.OnSwarmHitByDragon -= HandleOnSwarmHitByDragon;
        SwarmController.OnSwarmHitBySword -= HandleOnSwarmHitBySword;
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
    }

    /// <summary>The tutorial has run offline.</summary>
    private static void GoOnline() => NetworkController.Instance.ConnectToNetwork(false);

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        // Set before the script continues, since IsBetweenDialogs and FreezeOnArrival read it to
        // tell where the player is.
        CurrentDialogIndex = dialogIndex;
        // All four are called for each index, and each ignores those it has no case for. An index
        // handled in two of them would run both.
        ContinueFirstFights(dialogIndex);
        ContinueMenus(dialogIndex);
        ContinueMissionTutorial(dialogIndex);
        ContinueLeagueTutorial(dialogIndex);
    }

    private void ContinueMenus(int closedDialog)
    {
        switch (closedDialog)
        {
            // Covers each index from OpenChest to StartUpgradeQuest, both included. Their next
            // dialog is not asked for here, so a number added inside that range is hidden in the
            // same way.
            case >= OpenChest and <= StartUpgradeQuest or UpgradeCard or SkipUpgrade or HeroesUnlocked or SummonHero:
                Box.HideDialog();
                break;
            case FirstBattle:
                Box.HideDialog();
                FinishMainTutorial();
                break;
        }
    }

    private void FinishMainTutorial()
    {
        // The step and the swapped sword card are set before Save, so that a restart leads to the
        // mission tutorial with that card in place.
        CurrentTutorialStep = TutorialSteps.MissionTutorial;
        GoOnline();
        MissionController.Instance.CheckFinishMission();
        // the match begins before he can visit his cards again
        SkillCardController.Instance.ReplaceSkillFromSelection(
            ActiveSkillType.Sword,
            (int)ActiveSkills.ActiveSkills.Sword_Tier2
        );
        SaveController.Instance.Save();
        // Cleared again by StartMissionTutorial, when the match is really asked for.
        IsWaitingForMissionTutorialMatchStart = true;
        SpecialOfferController.TriggerStarterPackageOffer();
        AttributionController.Instance.OrNull()?.TrackEvent("TutorialFinished");
        AnalyticsController.Instance.LogEvent(TrackingState.Event.TutorialEnded);
        // The tag is sent only if the push controller exists and its service has been initialised.
        if (PushNotificationController.Instance.OrNull() is { IsPushServiceInit: true } push)
            push.SendTag("Tutorial", "Finished");
    }

    /// <summary>
    /// The first five dialogs follow each other directly. After StartMission the player fights, and
    /// HandleOnLiveMissionFinished brings in MissionWon or MissionLost, from which the chain runs
    /// on to MatchGoesOn.
    /// </summary>
    private void ContinueMissionTutorial(int closedDialog)
    {
        switch (closedDialog)
        {
            case MatchBegins:
                Show(MatchIsReal);
                break;
            case MatchIsReal:
                Show(WhatMissionsAre);
                AimMissionCamera(isUseOffset: false);
                break;
            case WhatMissionsAre:
                Show(MissionBar);
                AimMissionCamera(isUseOffset: true);
                break;
            case MissionBar:
                Show(StartMission);
                break;
            case StartMission:
                TrackTutorialStepEnded(20, "explainMissionMode", InGame);
                TrackTutorialStepStarted(21, "firstMissionKillerKing");
                Box.HideDialog();
                AimMissionCamera(isUseOffset: false);
                // The player can act from here, and only then does the mission start.
                ReleaseArmies();
                LiveMissionController.Instance.StartTutorialMission(false);
                break;
            // Victory and defeat continue alike: the lesson cannot be failed, and both lead to the
            // reward dialog.
            case MissionWon or MissionLost:
                TrackTutorialStepEnded(21, "firstMissionKillerKing", InGame);
                TrackTutorialStepStarted(22, "explainMissionPause");
                KillBots();
                // Holds the armies through the reward and pause dialogs; closing MatchGoesOn
                // releases them.
                SwarmsController.Instance.FrezzeSwarms(true);
                Show(MissionReward);
                break;
            case MissionReward:
                Show(MissionPause);
                break;
            case MissionPause:
                Show(MatchGoesOn);
                break;
            case MatchGoesOn:
                TrackTutorialStepEnded(22, "explainMissionPause", InGame);
                // Ends the mission lesson, so that a restart no longer begins it again, and makes
                // way for the league's.
                CurrentTutorialStep = TutorialSteps.LeagueTutorial;
                Box.HideDialog();
                ReleaseArmies();
                LiveMissionController.Instance.StartNewRoundTimer(true);
                LeagueDataController.Instance.StartBotLeague();
                break;
        }
    }

    private static void AimMissionCamera(bool isUseOffset) =>
        CameraController.Instance.FollowSwarmAtMissionTutorial(OwnArmy, isUseOffset);

    private void ContinueLeagueTutorial(int closedDialog)
    {
        switch (closedDialog)
        {
            case LeagueBegins:
                Show(IslandTour);
                break;
            // The box is only hidden here. FinishIslandTour asks for OpenLeague when the tour is
            // over, and StartLeagueTutorial does so after a restart.
            case IslandTour:
                Box.HideDialog();
                TrackTutorialStepEnded(40, "startLeague", "TreasureRoom");
                TrackTutorialStepStarted(41, "showIslandAnimation");
                break;
            case OpenLeague:
                Box.HideDialog();
                LeagueDataController.Instance.StartBotLeague();
                TrackTutorialStepEnded(41, "showIslandAnimation", "MainMenu");
                TrackTutorialStepStarted(42, "collectPointsForLeague");
                break;
            case LeagueRanking:
                Show(LeagueGoal);
                break;
            // The last dialog of the script; after it StartLeagueTutorial and the app start have
            // nothing left to continue.
            case LeagueGoal:
                Box.HideDialog();
                CurrentTutorialStep = TutorialSteps.Finished;
                TrackTutorialStepEnded(42, "collectPointsForLeague", "LeagueScreen");
                break;
        }
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        // The step separates the two matches. In the mission match, a countdown after a respawn is
        // ignored, as the lesson would otherwise begin again from MatchBegins.
        if (CurrentTutorialStep == TutorialSteps.IntroMatch)
            StartIntro();
        else if (IsMissionTutorialActive() && !afterRespawn)
        {
            TrackTutorialStepEnded(19, "startFirstMatch", InGame);
            TrackTutorialStepStarted(20, "explainMissionMode");
            StartRoutine(LoadZurazDialogAndStartMissionTutorial(MatchBegins));
            AimMissionCamera(isUseOffset: true);
        }
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        // Missions also finish in ordinary matches, where no dialog may appear.
        if (!IsMissionTutorialActive())
            return;
        FreezeArmies();
        // the winning kill is still being handled, by the army that lost
        CallLater(nameof(KillBots), 0);
        // The winner is recognised by the actor number of the local player; the name is not used.
        Show(winnerID == Multiplayer.Client.LocalPlayer.Actor ? MissionWon : MissionLost);
    }

    private void HandleOnGameScreenChanged(GameScreen screen)
    {
        // The same main screen opens a different dialog depending on the step: OpenChest in the
        // chest lesson, TurnQuestCard in the skill card lesson. The card menu opens UpgradeCard in
        // any step that counts as tutorial, on each visit.
        if (screen == GameScreen.MainScreen && CurrentTutorialStep == TutorialSteps.ChestTutorial)
            Show(OpenChest, SoldierNeutral);
        else if (screen == GameScreen.MainScreen && CurrentTutorialStep == TutorialSteps.SkillCardTutorial)
            Show(TurnQuestCard, SoldierNeutral);
        else if (screen == GameScreen.SkillCardMenu && IsInTutorial)
            Show(UpgradeCard, SoldierNeutral);
    }

    private void HandleOnHeroSummoned(Hero.HeroIds summonedHero)
    {
        // Any summoned hero counts, even outside the lesson, so a player who summons one alone is
        // marked as having played it. Both flags are set before the save is requested.
        HasPlayedHeroTutorial = true;
        IsPlayingHeroTutorial = false;
        SaveController.RequestSave();
    }
}
