/*
 * Shows and hides pointers to the controls of the first fights, driven by events from dialogs,
 * missions, skill cards and skills. Closing a dialog usually brings up the pointer for its lesson,
 * and the player's action takes it away or moves it on to the next control. Lesson, the last
 * dialog's index during the tutorial, tells which skill an event belongs to. Pausing the app puts
 * some pointers away and resuming restores them, except those that Hide has dropped meanwhile.
 */
namespace Marchwyn.Tutorial;

/// <summary>Points at the control that the player has to use next in the first fights.</summary>
public sealed class TutorialGameUI : Component
{
    /// <summary>
    /// Pointers that were on when the app was paused. It is empty again after the app resumes.
    /// </summary>
    private readonly List<SceneObject> hiddenByPause = [];

    public SceneObject PointerMove { get; set; }
    public SceneObject LeftSkillLongButtonPointer { get; set; }
    public SceneObject RightSkillLongButtonPointer { get; set; }
    public SceneObject LeftSkillButtonPointer { get; set; }
    public SceneObject RightSkillButtonPointer { get; set; }
    public SceneObject QuickEquipDragonSkillPointer { get; set; }
    public SceneObject QuickEquipSwordSkillPointer { get; set; }
    public SceneObject LeftTapAndHoldObject { get; set; }
    public SceneObject RightTapAndHoldObject { get; set; }

    /// <summary>Holds all pointers. It is invisible while a dialog has the player's attention.</summary>
    public CanvasGroup Pointers { get; set; }

    // the index outlives the lesson, and the events also come in later matches
    private static int? Lesson =>
        TutorialController.Instance.IsInTutorial ? TutorialController.Instance.CurrentDialogIndex : null;

    /// <summary>
    /// Reset and pausing act on these five only; the short button pointers and the tap-and-hold
    /// objects keep their state.
    /// </summary>
    private SceneObject[] ResetPointers =>
        [
            PointerMove,
            LeftSkillLongButtonPointer,
            RightSkillLongButtonPointer,
            QuickEquipDragonSkillPointer,
            QuickEquipSwordSkillPointer,
        ];

    public void Reset() => SetShown(false, ResetPointers);

    /// <summary>
    /// The events are static and would keep calling a disabled component, so each subscription here
    /// needs its counterpart in Disabled.
    /// </summary>
    protected override void Enabled()
    {
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
        MissionController.OnMissionUpdate += HandleOnMissionUpdate;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        UIQuickEquipActiveSkill.OnInitComplete += HandleOnQuickEquipInitComplete;
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        ActiveSkillSword.OnUseActiveSkillSword += HandleOnUseActiveSkillSword;
        SwarmController.OnSwarmHitByDragon += HandleOnSwarmHitByDragon;
        GameController.OnCancelGameStarted += HandleOnCancelGameStarted;
    }

    protected override void Disabled()
    {
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
        MissionController.OnMissionUpdate -= HandleOnMissionUpdate;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
        UIQuickEquipActiveSkill.OnInitComplete -= HandleOnQuickEquipInitComplete;
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        ActiveSkillSword.OnUseActiveSkillSword -= HandleOnUseActiveSkillSword;
        SwarmController.OnSwarmHitByDragon -= HandleOnSwarmHitByDragon;
        GameController.OnCancelGameStarted -= HandleOnCancelGameStarted;
    }

    /// <summary>
    /// Changes the alpha, not the active flags, so handlers can switch pointers during a dialog and
    /// the result appears once it is gone.
    /// </summary>
    protected override void LateFrame() => Pointers.Alpha = ZurazUIDialog.IsShown ? 0 : 1;

    protected override void AppPaused(bool paused)
    {
        if (paused)
        {
            // Has to be recorded before Reset turns the pointers off. A second pause without a
            // resume adds nothing, as they are all off by then.
            hiddenByPause.AddRange(ResetPointers.Where(static pointer => pointer.IsSelfActive));
            Reset();
            return;
        }
        SetShown(true, [.. hiddenByPause]);
        hiddenByPause.Clear();
    }

    private static void SetShown(bool isShown, params SceneObject[] objects)
    {
        foreach (var pointer in objects)
            pointer.SetActive(isShown);
    }

    /// <summary>
    /// Use this when a pointer's purpose is fulfilled. SetShown alone would leave it in the pause
    /// list, and resuming would bring it back.
    /// </summary>
    private void Hide(params SceneObject[] objects)
    {
        SetShown(false, objects);
        hiddenByPause.RemoveAll(objects.Contains);
    }

    /// <summary>
    /// Pointers wait for the closing of the dialog that explains the control. DefeatHunir is the
    /// exception: closing it only takes the right button's pointer away.
    /// </summary>
    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.CollectSoldiers)
            PointerMove.SetActive(true);
        else if (dialogIndex == TutorialDialogs.HoldLeftButton)
            SetShown(true, LeftSkillLongButtonPointer, LeftTapAndHoldObject);
        else if (dialogIndex == TutorialDialogs.ChooseDragon)
            QuickEquipDragonSkillPointer.SetActive(true);
        else if (dialogIndex == TutorialDialogs.HoldRightButton)
            SetShown(true, RightSkillLongButtonPointer, RightTapAndHoldObject);
        else if (dialogIndex == TutorialDialogs.DefeatHunir)
            RightSkillButtonPointer.SetActive(false);
    }

    private void HandleOnMissionUpdate(Mission mission)
    {
        if (mission.Number == TutorialMissions.CollectSoldiers)
            Hide(PointerMove);
    }

    private void HandleOnMissionComplete(Mission mission)
    {
        if (mission.Number == TutorialMissions.DefeatSecondArmy)
            Hide(LeftSkillLongButtonPointer);
    }

    /// <summary>
    /// The hold has succeeded, so both hold hints go. The sword's card is pointed at right away,
    /// while the dragon's card waits until the ChooseDragon dialog is closed.
    /// </summary>
    private void HandleOnQuickEquipInitComplete()
    {
        Hide(LeftSkillLongButtonPointer, RightSkillLongButtonPointer, LeftTapAndHoldObject, RightTapAndHoldObject);
        if (Lesson == TutorialDialogs.HoldRightButton)
            QuickEquipSwordSkillPointer.SetActive(true);
    }

    /// <summary>
    /// Neither argument is read, so removing a card moves the pointer on just as adding one does.
    /// </summary>
    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? card, bool isAdded)
    {
        Hide(QuickEquipDragonSkillPointer, QuickEquipSwordSkillPointer);
        if (Lesson == TutorialDialogs.HoldRightButton)
            RightSkillButtonPointer.SetActive(true);
        else if (Lesson == TutorialDialogs.ChooseDragon)
            LeftSkillButtonPointer.SetActive(true);
    }

    /// <summary>
    /// In the StrikeWithSword lesson the right pointer goes off when this reports true and comes
    /// back when it reports false. In other lessons it is off either way.
    /// </summary>
    private void HandleOnUseActiveSkillSword(SwarmController swarm, bool isActive, int level)
    {
        LeftSkillButtonPointer.SetActive(false);
        // a swing that has missed must be repeated
        RightSkillButtonPointer.SetActive(!isActive && Lesson == TutorialDialogs.StrikeWithSword);
    }

    /// <summary>
    /// The group ids are not compared, so a dragon hit on any swarm counts, but only in the
    /// tutorial and past the intro match.
    /// </summary>
    private void HandleOnSwarmHitByDragon(int victimGroupId, int attackerGroupId)
    {
        if (TutorialController.Instance is { IsInTutorial: true, CurrentTutorialStep: > TutorialSteps.IntroMatch })
            LeftSkillButtonPointer.SetActive(false);
    }

    private void HandleOnCancelGameStarted() => Hide(PointerMove);
}
