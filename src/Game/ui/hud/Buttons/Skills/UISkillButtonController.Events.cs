/*
 * Lays the skill buttons out again when something changes what the player may use, such as a card,
 * the goat, a live mission or a tutorial dialog. Created sorts the buttons into cards and hero
 * skills, and Enabled and Disabled add and remove the handlers. Where the selection may have
 * changed, a handler calls SetCurrentActiveSkillTypes before InitSkillButtons, so that the layout
 * works with the new cards. Events raised while the object is disabled are missed, and CatchUp
 * makes up for them.
 */
namespace Marchwyn.UI;

// The events that change which skills the player may use.
public sealed partial class UISkillButtonController
{
    private readonly AimingListener aiming;

    /// <summary>
    /// Created in the constructor because a field initializer can't refer to instance methods. Both
    /// callbacks lead to the same new layout.
    /// </summary>
    public UISkillButtonController() => aiming = new AimingListener(ShowButtonsAgain, ShowButtonsAgain);

    private static LiveMissionType CurrentMission => LiveMissionController.Instance.GetCurrentLiveMissionType();

    protected override void Created()
    {
        // Inactive buttons must be included, or those hidden at this moment would be in neither
        // list.
        var buttons = Object.GetAllInChildren<UISkillButton>(includeInactive: true);
        cardSkillButtons = buttons.FindAll(button => button is not UIHeroSkillButton);
        heroSkillButtons = buttons.FindAll(button => button is UIHeroSkillButton);
        SetCurrentActiveSkillTypes();
    }

    protected override void Enabled()
    {
        Subscribe();
        // Before the first layout there is nothing to bring up to date.
        if (isLaidOut)
            CatchUp();
    }

    protected override void Disabled() => Unsubscribe();

    private void Subscribe()
    {
        aiming.Subscribe();
        GUIController.OnShowInGameUI += HandleOnShowInGameUI;
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        SkillCardController.OnSkillCardBroken += HandleOnSkillCardBroken;
        TerrorGoat.OnTerrorGoatStateChanged += HandleOnTerrorGoatStateChanged;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat += HandleOnPlayerBecomeGoldenGoat;
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    /// <summary>
    /// Must mirror Subscribe entry by entry. The events are static, so a handler left behind would
    /// still run while the HUD is disabled, and twice per event after the next Enabled.
    /// </summary>
    private void Unsubscribe()
    {
        aiming.Unsubscribe();
        GUIController.OnShowInGameUI -= HandleOnShowInGameUI;
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        SkillCardController.OnSkillCardBroken -= HandleOnSkillCardBroken;
        TerrorGoat.OnTerrorGoatStateChanged -= HandleOnTerrorGoatStateChanged;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionGoldenGoat.OnPlayerBecomeGoldenGoat -= HandleOnPlayerBecomeGoldenGoat;
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    /// <summary>A hidden HUD hears no events: the mission, the cards or the army's state may have changed.</summary>
    private void CatchUp()
    {
        // Hidden first, because the new selection may no longer contain the cards whose buttons
        // are showing.
        HideAllButtons();
        SetCurrentActiveSkillTypes();
        ShowButtonsAgain();
    }

    private void ShowButtonsAgain() => InitSkillButtons(false, CurrentMission, false);

    private void HandleOnShowInGameUI(bool afterRespawn)
    {
        // While friends are awaited the layout is left to HandleOnFriendsMatchStarted.
        if (NetworkController.Instance.IsWaitingForFriends)
            return;
        SetCurrentActiveSkillTypes();
        InitSkillButtons(afterRespawn, CurrentMission, true);
    }

    private void HandleOnFriendsMatchStarted()
    {
        SetCurrentActiveSkillTypes();
        InitSkillButtons(true, CurrentMission, true);
    }

    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? activeSkillData, bool isSelected)
    {
        HideAllButtons();
        SetCurrentActiveSkillTypes();
        InitSkillButtons(false, CurrentMission, true);
    }

    private void HandleOnSkillCardBroken(ActiveSkillData activeSkillData)
    {
        // The effect is started while the broken card's button is still in place; the next call
        // hides it.
        SetSkillBrokenFx(activeSkillData);
        HideAllButtons();
        SetCurrentActiveSkillTypes();
        // In the tutorial the buttons stay hidden until another event lays them out, for instance
        // the closing of the FirstSkill dialog.
        if (!TutorialController.Instance.IsInTutorial)
            InitSkillButtons(false, CurrentMission, true);
    }

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        if (groupId == Multiplayer.Client.LocalPlayer.Actor)
            ShowButtonsAgain();
    }

    /// <summary>
    /// Takes the type from the event, so the layout doesn't depend on whether CurrentMission
    /// already reports the new mission. The handler below passes None for the same effect at the
    /// end.
    /// </summary>
    private void HandleOnLiveMissionStarted(LiveMissionData mission) =>
        InitSkillButtons(false, mission.LiveMissionType, false);

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId)
    {
        SetCurrentActiveSkillTypes();
        InitSkillButtons(false, LiveMissionType.None, true);
    }

    private void HandleOnPlayerBecomeGoldenGoat(int newGoldenGoatId, int oldGoldenGoatId)
    {
        int ownId = Multiplayer.Client.LocalPlayer.Actor;
        // If the role passes from player 3 to player 5, player 3 gets the buttons back, player 5
        // loses them, and the others see no change.
        if (oldGoldenGoatId == ownId)
            InitSkillButtons(true, CurrentMission, true);
        else if (newGoldenGoatId == ownId)
            HideAllButtons();
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.HoldRightButton)
            RightEmptySlot.SetActive(true);
        else if (dialogIndex == TutorialDialogs.HoldLeftButton)
            LeftEmptySlot.SetActive(true);
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex != TutorialDialogs.FirstSkill)
            return;
        InitSkillButtons(false, CurrentMission, true);
        // Comes after the layout, so that it prevails over whatever the layout did with the slot.
        // The HoldLeftButton dialog shows the slot again.
        LeftEmptySlot.SetActive(false);
    }
}
