/*
 * Lays out the left, right and hero skill buttons from the selection that
 * SetCurrentActiveSkillTypes stores, so that method has to run before InitSkillButtons can reflect
 * a changed selection. InitSkillButtons asks the live mission's rules whether skills are allowed,
 * then keeps a skill that is in use on its own, or hands over to the arrow festival layout or the
 * normal one. Both layouts place cards through ShowButton, which swaps an empty slot for a button.
 * The find methods look buttons up by skill type, and a null result means that no button exists
 * for that type.
 */
namespace Marchwyn.UI;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Decides which skill buttons are shown, in which slot and with which key.</summary>
public sealed partial class UISkillButtonController : Component
{
    public delegate void OnResetSkillButtonHandler();

    /// <summary>Ends the cooldown of every skill, at the start of a match and after a respawn.</summary>
    public static event OnResetSkillButtonHandler? OnResetSkillButton;

    private List<UISkillButton> cardSkillButtons = [];
    private List<UISkillButton> heroSkillButtons = [];
    private ActiveSkillType leftActiveSkillType;
    private ActiveSkillType rightActiveSkillType;
    private ActiveSkillType heroActiveSkillType;
    private bool isLaidOut;

    public string LeftSkillKeyCode { get; set; } = "w";
    public string RightSkillKeyCode { get; set; } = "e";
    public string HeroSkillKeyCode { get; set; } = "r";

    public SceneObject LeftEmptySlot { get; set; }
    public SceneObject RightEmptySlot { get; set; }
    public SceneObject HeroEmptySlot { get; set; }

    /// <summary>The left slot, from the lower left corner; the right one mirrors it.</summary>
    public Vector2 SkillButtonPosition { get; set; } = new(330, 136);

    /// <summary>The icon that flies from a used card to <see cref="LevelBarEndPos"/>.</summary>
    public Template? XpIconTemplate { get; set; }
    public SceneObject? LevelBarEndPos { get; set; }

    /// <summary>
    /// A missing group controller or a missing goat counts as false, because null fails the
    /// pattern.
    /// </summary>
    public static bool IsTerrorGoatActive() =>
        SwarmGroupController.Instance.OrNull()?.GroupTerrorGoat.OrNull() is { IsTerrorGoatActive: true };

    public void SetCurrentActiveSkillTypes()
    {
        // Index 0 becomes the left card and index 1 the right one, so the selection must hold at
        // least two entries.
        var types = SkillCardController.Instance.GetCurrentSelectedSkillTypes();
        (leftActiveSkillType, rightActiveSkillType) = (types[0], types[1]);
        // Without a chosen hero skill the type becomes None, which makes SetHeroSkillButton show
        // the empty hero slot.
        heroActiveSkillType = UISkillButton.GetChosenHeroSkill()?.SkillType ?? ActiveSkillType.None;
    }

    /// <summary>Lays the buttons out; after a respawn it also makes all skills ready.</summary>
    public void InitSkillButtons(bool afterRespawn, LiveMissionType currentLiveMissionType, bool animateButtons)
    {
        isLaidOut = true;
        // ShowButton leaves a button alone while its object is active, so after a respawn the old
        // layout is hidden before a new one is built.
        if (afterRespawn)
            HideAllButtons();
        var mission = LiveMissionController.Instance.GetRules(currentLiveMissionType);
        if (!mission.AllowsSkillsOf(SwarmGroupController.Instance.OrNull()))
        {
            // This path returns before OnResetSkillButton, so the event is not raised here even
            // after a respawn.
            HideAllButtons();
            return;
        }
        // While the player aims or the goat runs, a new layout would take away the button that
        // controls it. That button is spared from hiding and then activated, in case it was
        // inactive. After a respawn the check is skipped and the full layout is built.
        if (!afterRespawn && FindButtonInUse() is { } buttonInUse)
        {
            HideAllButtons([buttonInUse.Object]);
            buttonInUse.Object.SetActive(true);
            return;
        }
        if (mission.LendsRangeAttack)
            ShowArrowFestivalButtons(animateButtons);
        else
            ShowEquippedButtons(animateButtons);
        if (afterRespawn)
            OnResetSkillButton?.Invoke();
    }

    /// <summary>
    /// Buttons are compared by their scene object, and a null list spares none. The three empty
    /// slots are turned off whatever the list holds.
    /// </summary>
    public void HideAllButtons(List<SceneObject?>? stayActiveButtonList = null)
    {
        foreach (var button in cardSkillButtons.Concat(heroSkillButtons))
            HideButton(button.Object, stayActiveButtonList);
        ShowEmptySlots(left: false, right: false);
        HeroEmptySlot.SetActive(false);
    }

    /// <summary>
    /// Leaves HeroEmptySlot as it is, unlike HideAllButtons.
    /// </summary>
    public void HideHeroButtons()
    {
        foreach (var button in heroSkillButtons)
            HideButton(button.Object, null);
    }

    [PublicAPI]
    public void ShowAllEmptySlots()
    {
        if (TutorialController.Instance.IsInTutorial)
            return;
        ShowEmptySlots(left: true, right: true);
        HeroEmptySlot.SetActive(false);
    }

    /// <summary>The rectangle of a card's button.</summary>
    [PublicAPI]
    public Rect? GetSelectedSkillButton(ActiveSkillType skillType) => FindCardButton(skillType)?.View.Object.Rect;

    /// <summary>
    /// The guard tests the stored hero type, not the argument: without a chosen hero skill the
    /// result is null for any requested type.
    /// </summary>
    public SceneObject? GetHeroSkillButton(ActiveSkillType heroSkillType) =>
        heroActiveSkillType == ActiveSkillType.None ? null : FindHeroButton(heroSkillType)?.Object;

    /// <summary>
    /// A factor of 1 gives (330, 136) with the default position and -1 gives (-330, 136), which
    /// mirrors it when measured from the right corner.
    /// </summary>
    public Vector2 GetSkillButtonPosition(int xFactor) => SkillButtonPosition * new Vector2(xFactor, 1);

    private static void HideButton(SceneObject button, List<SceneObject?>? stayActiveButtonList)
    {
        // With a null list the left side is null, which also differs from true, so the button is
        // hidden.
        if (stayActiveButtonList?.Contains(button) != true)
            button.GetRequired<UISkillButton>().Hide();
    }

    private UISkillButton? FindCardButton(ActiveSkillType skillType) =>
        cardSkillButtons.Find(button => button.SkillButtonType == skillType);

    /// <summary>The button of an aimed skill or a running goat; it is the only one shown.</summary>
    internal UISkillButton? FindButtonInUse() =>
        SwarmGroupController.Instance.OrNull()?.GetCurrentSwarmState() switch
        {
            SwarmState.RangeAttack => FindCardButton(ActiveSkillType.RangeAttack),
            SwarmState.HeroRangeAttack or SwarmState.Teleport => FindHeroButton(heroActiveSkillType),
            _ when IsTerrorGoatActive() => FindHeroButton(ActiveSkillType.TerrorGoat),
            _ => null,
        };

    private UISkillButton? FindHeroButton(ActiveSkillType skillType) =>
        heroSkillButtons.Find(button => button.SkillButtonType == skillType);

    private bool IsEquipped(ActiveSkillType skillType) =>
        leftActiveSkillType == skillType || rightActiveSkillType == skillType;

    private void ShowEmptySlots(bool left, bool right)
    {
        LeftEmptySlot.SetActive(left);
        RightEmptySlot.SetActive(right);
    }

    private void ShowEquippedButtons(bool animateButtons)
    {
        // the card that the arrow festival has lent
        if (!IsEquipped(ActiveSkillType.RangeAttack))
            FindCardButton(ActiveSkillType.RangeAttack)?.Hide();
        // The slots come first because ShowButton turns off the one it fills. A side whose type
        // has no button therefore keeps its empty slot, except on the right in the tutorial, where
        // none is shown.
        ShowEmptySlots(left: true, right: !TutorialController.Instance.IsInTutorial);
        ShowButton(leftActiveSkillType, leftSide: true, animateButtons);
        ShowButton(rightActiveSkillType, leftSide: false, animateButtons);
        SetHeroSkillButton();
    }

    /// <summary>Everybody has a range attack; of the player's own skills only the split stays.</summary>
    private void ShowArrowFestivalButtons(bool animateButtons)
    {
        ShowEmptySlots(left: false, right: false);
        foreach (var button in cardSkillButtons)
        {
            if (button.SkillButtonType is not (ActiveSkillType.RangeAttack or ActiveSkillType.Split))
                button.Hide();
        }
        // Chooses the side of the range attack so that it doesn't collide with the split. An
        // equipped range attack keeps its own side. Otherwise it takes the side opposite an
        // equipped split: with Split left and Speed right, the second case yields false and the
        // range attack goes right. With neither equipped it goes left, unless Speed is on the
        // left.
        bool isOnLeft =
            IsEquipped(ActiveSkillType.RangeAttack) ? leftActiveSkillType == ActiveSkillType.RangeAttack
            : IsEquipped(ActiveSkillType.Split) ? leftActiveSkillType != ActiveSkillType.Split
            : leftActiveSkillType != ActiveSkillType.Speed;
        // Animated whatever the caller asked for, but ShowButton returns early if the button is
        // already active, so a repeated layout doesn't replay it.
        ShowButton(ActiveSkillType.RangeAttack, isOnLeft, animateButton: true);
        if (IsEquipped(ActiveSkillType.Split))
            ShowButton(ActiveSkillType.Split, leftActiveSkillType == ActiveSkillType.Split, animateButtons);
        HideHeroButtons();
    }

    /// <summary>A button that is already shown keeps its side and key.</summary>
    private void ShowButton(ActiveSkillType skillType, bool leftSide, bool animateButton)
    {
        // Returning before the slot is touched leaves the empty slot visible for a type without a
        // button.
        if (FindCardButton(skillType) is not { } button)
            return;
        (leftSide ? LeftEmptySlot : RightEmptySlot).SetActive(false);
        // Checked after the slot is turned off, so a button that stays in place doesn't share its
        // side with an empty slot.
        if (button.Object.IsActive)
            return;
        button.SetKeyCode(leftSide ? LeftSkillKeyCode : RightSkillKeyCode);
        // placed first, because the hold input reads its side when it is enabled
        var rect = button.View.Object.Rect;
        // Each side is anchored to its own lower corner and the pivot is the centre, so the
        // position gives the button's centre: 330 to the right of the left corner, or 330 to the
        // left of the right one.
        rect.Anchor = leftSide ? Anchor.At(0, 0) : Anchor.At(1, 0);
        rect.Pivot = new Vector2(0.5f);
        rect.At = GetSkillButtonPosition(leftSide ? 1 : -1);
        button.Object.SetActive(true);
        if (animateButton)
            button.Show();
    }

    private void SetHeroSkillButton()
    {
        bool isInTutorial = TutorialController.Instance.IsInTutorial;
        // The empty slot stands only for "no hero skill chosen". If a type is chosen but has no
        // button, neither slot nor button appears, and in the tutorial both are left out.
        HeroEmptySlot.SetActive(!isInTutorial && heroActiveSkillType == ActiveSkillType.None);
        if (isInTutorial || GetHeroSkillButton(heroActiveSkillType) is not { } button)
            return;
        button.GetRequired<UISkillButton>().SetKeyCode(HeroSkillKeyCode);
        button.SetActive(true);
    }

    private void SetSkillBrokenFx(ActiveSkillData activeSkillData)
    {
        // the card may have left the selection already, but its button still knows its place
        if (FindCardButton(activeSkillData.SkillType)?.View.Object is not { } slot)
            return;
        // Both effects start at the button's position before the dissolve component is looked up,
        // so the second one plays even if the first effect is unavailable.
        var effect = SkillButtonView.ShowEffect(FXPool.PoolType.SkillButtonDissolveFx, Object, slot.Position);
        SkillButtonView.ShowEffect(FXPool.PoolType.BreakableSkillFx, Object, slot.Position);
        if (effect?.Get<DissolveSkillButton>() is not { } dissolve)
            return;
        dissolve.SetSkillImage(CardLook.FindIcon(activeSkillData.SkillType, activeSkillData.Stars));
        dissolve.SetSkillFrameImage(AtlasManager.FindHudSprite($"SkillCardBackground_{activeSkillData.Stars}"));
        // ShowButton gives a left button a positive X offset (330) and a right one a negative
        // offset (-330), so the sign tells the side without asking the current selection.
        dissolve.StartDissolveAnimation(isLeft: slot.Rect.At.X > 0);
    }
}
