/*
 * Runs the arena lessons as a chain of dialogs. ContinueFirstFights acts on each closed dialog: it
 * either asks for the next one or hides the box and leaves the player a task. In the second case a
 * game event takes the chain further, such as a completed mission, a closed name screen, a
 * selected card or a hit. The handlers use IsBetweenDialogs, which compares the dialog closed last
 * with the one asked for last, so an event counts only at its own place in the script. Armies stay
 * frozen while dialogs explain, and StartTask releases them.
 */
namespace Marchwyn.Tutorial;

using static Marchwyn.Core.Enums.ZurazDialogCharacter;
using static Marchwyn.Tutorial.TutorialDialogs;

/// <summary>The script of the arena: the name, free soldiers, two small armies, and Hunir with dragon and sword.</summary>
public sealed partial class TutorialController
{
    private const float HunirAdvance = 20;

    /// <summary>At its own speed a smaller army outruns the player's, and a beginner chases it for minutes.</summary>
    private const float PreySpeed = 0.6f;

    /// <summary>Between the rims of the two armies; a sword reaches further.</summary>
    private const float SwordGap = 10;

    /// <summary>By then a fireball or a swing that has not hit never will.</summary>
    private const float MissSeconds = 2.5f;

    /// <summary>
    /// Called for every tutorial dialog that closes, after CurrentDialogIndex has been set; an
    /// index without a case here changes nothing.
    /// </summary>
    private void ContinueFirstFights(int closedDialog)
    {
        switch (closedDialog)
        {
            // No next dialog is asked for here. HandleOnFeedbackScreenClosed does that when the
            // name screen closes.
            case AskName:
                Box.HideDialog();
                UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.PlayerName);
                break;
            case CollectSoldiers:
                StartTask(TutorialMissions.CollectSoldiers);
                break;
            // Show waits at least for the end of the frame before the box opens, so the enemy, the
            // view and the freeze are in place when the text appears.
            case FirstEnemy:
                Show(DefeatFirstEnemy);
                CreateSmallEnemy(Balancing.Instance.MaxCollectableBoids[0]);
                ViewBothArmies(new Vector3(-25, 0, -10), 45);
                FreezeArmies();
                break;
            case DefeatFirstEnemy:
                StartTask(TutorialMissions.DefeatFirstArmy);
                Balancing.Instance.HideIndicatorOfSmallerPlayers = true;
                Balancing.Instance.MaxIndiciatorDisplayDistance *= 4;
                break;
            case SecondEnemy:
                Show(DefeatSecondEnemy);
                CreateSmallEnemy(Balancing.Instance.MaxCollectableBoids[1]);
                CameraController.Instance.FollowSwarm(Enemy, true);
                FreezeArmies();
                break;
            case DefeatSecondEnemy:
                StartTask(TutorialMissions.DefeatSecondArmy);
                break;
            case StrongEnemy:
                Show(HunirTaunts, Hunir);
                BringInHunir();
                break;
            case HunirTaunts:
                // the dragon breathes along the army's heading
                OwnArmy.MoveToSwarmCenter(OwnArmy.GetGroupCenter() + ToEnemy.NormalizedOrZero());
                Show(HoldLeftButton);
                break;
            case HoldLeftButton:
                Box.HideDialog();
                break;
            // From here only a dragon hit leads on, through HandleOnSwarmHitByDragon; the routine
            // keeps the skill usable until then.
            case ChooseDragon:
                Box.HideDialog();
                StartArenaRoutine(RenewAfterMiss(ActiveSkillType.Dragon, ChooseDragon, DragonHit));
                break;
            case DragonHit:
                // The army sets off at once, and the next dialog is asked for a second later,
                // possibly while it still walks. That is why closing that dialog starts
                // FreezeOnArrival instead of freezing directly.
                WalkIntoSwordRange();
                Box.HideDialog();
                StartArenaRoutine(ShowTutorialDialogDelayedTask(HoldRightButton, 1));
                break;
            case HoldRightButton:
                StartArenaRoutine(FreezeOnArrival());
                Box.HideDialog();
                break;
            case StrikeWithSword:
                Box.HideDialog();
                // the soldiers that the sword wins lift the player's army above Hunir's level
                Balancing.Instance.MaxBoidAmount = Balancing.Instance.MaxCollectableBoids[4] - 1;
                StartArenaRoutine(RenewAfterMiss(ActiveSkillType.Sword, StrikeWithSword, DefeatHunir));
                break;
            // StartTask releases both armies before Hunir gets his order. His goal keeps his X and
            // lies across the line Z = 0: from Z = -12 he heads for 50, from Z = 0 or more for
            // -50.
            case DefeatHunir:
                StartTask(TutorialMissions.DefeatHunir);
                StartArenaRoutine(SlowDown(Enemy));
                var center = Enemy.GetGroupCenter();
                Enemy.MoveToPoint(center with { Z = center.Z < 0 ? 50 : -50 });
                break;
            // The last step of the arena. Passing false keeps the player's cards, which
            // StartMenuTutorial resets only after an app start.
            case Victory:
                TrackTutorialStepEnded(7, "defeatThirdArmy", InGame);
                TrackTutorialStepStarted(9, "leaveTutorialMap");
                Box.HideDialog();
                StartMenuTutorial(false);
                break;
        }
    }

    /// <summary>Hands the army to the player, with a mission.</summary>
    private static void StartTask(int mission)
    {
        // Undoes the FreezeArmies of the preceding dialogs, so a case that freezes must lead to a
        // StartTask sooner or later.
        Box.HideDialog();
        ReleaseArmies();
        CameraController.Instance.FollowSwarm(OwnArmy, false);
        MissionController.Instance.GenerateTutorialMission(mission);
    }

    private void CreateSmallEnemy(int soldiers)
    {
        // The army must exist before Enemy is read. Enemy is evaluated once, as the argument, so
        // the routine keeps slowing this army even if Enemy means another one later.
        CreateEnemy(soldiers, heroId: 0);
        StartArenaRoutine(SlowDown(Enemy));
    }

    /// <summary>For good: a card of its own that ends would give it back its usual speed.</summary>
    private static IEnumerator<Wait> SlowDown(SwarmGroupController prey)
    {
        while (prey.Exists())
        {
            // Only ever lowers the speed: 1 becomes 0.6, while 0.5 stays 0.5. It is repeated each
            // frame because other code may set the speed again.
            prey.SwarmSpeed = Math.Min(prey.SwarmSpeed, PreySpeed);
            yield return Wait.NextFrame;
        }
    }

    /// <summary>The unit creator places it, by the dialog that was closed last.</summary>
    private static void CreateEnemy(int soldiers, int heroId) =>
        UnitCreator.Instance.CreateBots(1, Vector3.Zero, soldiers, heroId, NoCard, NoCard, true);

    /// <summary>
    /// The limit is raised only around the creation and then put back. With a limit of 40, Hunir
    /// arrives with 42 soldiers and the player still stops at 40.
    /// </summary>
    private void BringInHunir()
    {
        // he alone may exceed the player's limit
        int playersLimit = Balancing.Instance.MaxBoidAmount;
        Balancing.Instance.MaxBoidAmount = playersLimit + 2;
        CreateEnemy(playersLimit + 2, (int)Hero.HeroIds.Vikings_Nurgrim);
        Balancing.Instance.MaxBoidAmount = playersLimit;
        Enemy.AiVision.OrNull()?.DisableAi();
        // ToEnemy points from the player to Hunir, so subtracting brings him nearer: from 60 units
        // away, his goal is 40 units away.
        Enemy.MoveToSwarmCenter(Enemy.GetGroupCenter() - HunirAdvance * ToEnemy.NormalizedOrZero());
        ViewBothArmies(new Vector3(0, 0, -20), 50);
    }

    /// <summary>
    /// Half of ToEnemy added to the player's centre is the midpoint of the two. With centres at (0,
    /// 0, 0) and (40, 0, 20) and an offset of (-25, 0, -10), the view centres on (-5, 0, 0).
    /// </summary>
    private void ViewBothArmies(Vector3 offset, int size) =>
        CameraController.Instance.ViewStaticArea(OwnArmy.GetGroupCenter() + ToEnemy / 2 + offset, size);

    private void WalkIntoSwordRange()
    {
        // What is left to walk once both radii and the gap are taken off. Centres 60 apart with
        // radii 8 and 6 give 60 - 8 - 6 - 10 = 36. A negative result, when the armies are too
        // close, moves the player's army back.
        float distance =
            ToEnemy.Length() - Enemy.GetWholeSwarmGroupRadius() - OwnArmy.GetWholeSwarmGroupRadius() - SwordGap;
        OwnArmy.MoveToSwarmCenter(OwnArmy.GetGroupCenter() + distance * ToEnemy.NormalizedOrZero());
    }

    /// <summary>An army frozen on its way would stay out of the sword's reach.</summary>
    private IEnumerator<Wait> FreezeOnArrival()
    {
        while (!OwnArmy.IsSwarmAtTarget())
            yield return Wait.NextFrame;
        // If the DefeatHunir dialog has closed before the army arrives, StartTask has already
        // released both armies, and a freeze now would halt the fight.
        if (CurrentDialogIndex != DefeatHunir)
            FreezeArmies();
    }

    /// <summary>
    /// Only a hit goes on, so a use that came too early, while the enemy was still invincible or the dialog still open,
    /// costs no cooldown.
    /// </summary>
    private IEnumerator<Wait> RenewAfterMiss(ActiveSkillType skill, int lesson, int praise)
    {
        // Ends as soon as the hit has asked for the praise dialog, so each lesson has its own
        // watcher.
        while (IsBetweenDialogs(lesson, praise))
        {
            if (OwnArmy.GetActiveSkill(skill) is { SkillState: ActiveSkillState.CoolDown } used)
            {
                yield return Wait.Seconds(MissSeconds);
                // Checked again because the hit may come during the wait. A dragon that hits after
                // 1 second asks for DragonHit, so at 2.5 seconds its cooldown is left running.
                if (IsBetweenDialogs(lesson, praise))
                    used.StopCoolDown();
            }
            yield return Wait.NextFrame;
        }
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        // ClearField has stopped the army before asking for this dialog; it is stopped again when
        // the box really opens, as the player may have moved it in between.
        if (dialogIndex == SecondEnemy)
            StopOwnArmy();
    }

    private void HandleOnMissionComplete(Mission mission) => StartArenaRoutine(FinishTask(mission.Number));

    private IEnumerator<Wait> FinishTask(int mission)
    {
        // The player gets three seconds to see the success before the field changes. Mission
        // numbers without a case end here without effect.
        yield return Wait.Seconds(3);
        switch (mission)
        {
            case TutorialMissions.FirstSteps:
                MissionController.Instance.GenerateTutorialMission(TutorialMissions.CollectSoldiers);
                break;
            case TutorialMissions.CollectSoldiers:
                StopAndFocusAtOwnSwarm();
                Show(FirstEnemy);
                TrackTutorialStepEnded(2, "collectSoldiers", InGame);
                TrackTutorialStepStarted(3, "defeatFirstArmy");
                break;
            case TutorialMissions.DefeatFirstArmy:
                ClearField(SecondEnemy);
                TrackTutorialStepEnded(3, "defeatFirstArmy", InGame);
                TrackTutorialStepStarted(4, "defeatSecondArmy");
                break;
            case TutorialMissions.DefeatSecondArmy:
                ClearField(StrongEnemy);
                TrackTutorialStepEnded(4, "defeatSecondArmy", InGame);
                TrackTutorialStepStarted(5, "equipAndUseDragonSkill");
                break;
            // Milestone 7 is not reported here but when the Victory dialog closes.
            case TutorialMissions.DefeatHunir:
                ClearField(Victory);
                break;
        }
    }

    private void ClearField(int nextDialog)
    {
        KillBots();
        StopAndFocusAtOwnSwarm();
        Show(nextDialog);
    }

    private void HandleOnFeedbackScreenClosed()
    {
        // The event comes for feedback screens at other times too. Only the one after AskName
        // counts, and only until CollectSoldiers is asked for.
        if (!IsInTutorial || !IsBetweenDialogs(AskName, CollectSoldiers))
            return;
        Show(CollectSoldiers, SoldierNeutral);
        // until the sword strikes Hunir, who must be the larger one
        Balancing.Instance.MaxBoidAmount = Balancing.Instance.MaxCollectableBoids[3];
        TrackTutorialStepEnded(1, "setName", InGame);
        TrackTutorialStepStarted(2, "collectSoldiers");
    }

    private void HandleOnSwarmHitByDragon(int victimId, int attackerId)
    {
        // Neither id is looked at: during this lesson any dragon hit moves the script on.
        if (!IsInTutorial || !IsBetweenDialogs(ChooseDragon, DragonHit))
            return;
        TrackTutorialStepEnded(5, "equipAndUseDragonSkill", InGame);
        TrackTutorialStepStarted(6, "equipAndUseSwordSkill");
        Show(DragonHit);
    }

    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? card, bool isAdded)
    {
        // Taking a card out, or putting in one that is not a sword, is ignored. So is a sword
        // chosen before HoldRightButton has closed.
        if (
            isAdded
            && card?.SkillType == ActiveSkillType.Sword
            && CurrentTutorialStep == TutorialSteps.FirstFights
            && IsBetweenDialogs(HoldRightButton, StrikeWithSword)
        )
            Show(StrikeWithSword);
    }

    private void HandleOnSwarmHitBySword(int victimId)
    {
        // The same guard as for the dragon: later sword hits find DefeatHunir already asked for
        // and report no milestone twice.
        if (!IsInTutorial || !IsBetweenDialogs(StrikeWithSword, DefeatHunir))
            return;
        TrackTutorialStepEnded(6, "equipAndUseSwordSkill", InGame);
        TrackTutorialStepStarted(7, "defeatThirdArmy");
        Show(DefeatHunir);
    }
}
