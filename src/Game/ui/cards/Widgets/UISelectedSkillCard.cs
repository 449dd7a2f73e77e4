/*
 * Shows one equipped card, or an empty slot when the skill type is None. InitSkillCard fills the
 * common parts through the base, then corrects the tint and switches between the empty and the
 * filled layout. A card that arrives later, with isInit false, also plays the appear animation.
 * Afterwards the selection handler keeps the remove button and the tint up to date.
 */
namespace Marchwyn.UI;

/// <summary>A slot for an equipped card. Its screen fills and empties it.</summary>
public sealed class UISelectedSkillCard : UISkillCard
{
    private const float HiddenIconScale = 0.01f;

    public Text? SelectedSkillCardText { get; set; }
    public SceneObject? GoEmptySlot { get; set; }
    public SceneObject GoFilledSlot { get; set; }
    public SceneObject? SelectedSkillCardAppearFx { get; set; }
    public SceneObject? SelectedSkillCardRemoveButton { get; set; }

    /// <summary>A layout's own animation of a card that appears; the next card stops it.</summary>
    public Tween? SelectedSkillCardAppearTweener { get; set; }

    private SceneObject Icon => Parts.SkillCardIconImage.Object;

    /// <summary>
    /// False both before a card was set and for a card of type None.
    /// </summary>
    public bool IsThisSlotInUse() => ActiveSkillData is { SkillType: not ActiveSkillType.None };

    public override void InitSkillCard(ActiveSkillData skillData, bool isInit)
    {
        // A card that will appear starts almost invisible, so that it is not seen at full size
        // before its animation.
        Icon.LocalScale = new Vector3(isInit ? 1 : HiddenIconScale);
        base.InitSkillCard(skillData, isInit);
        // Must follow the base call, whose tint it replaces.
        if (SkillCardController.Instance.IsSkillCardSelected(skillData))
            TintAsUsable();
        Parts.TintHealth(true);

        bool isFilled = IsThisSlotInUse();
        SelectedSkillCardRemoveButton?.SetActive(isFilled);
        SelectedSkillCardText?.Value = isFilled ? Texts.Get(skillData.TitleTerm) : "";
        GoEmptySlot?.SetActive(!isFilled);
        GoFilledSlot.SetActive(isFilled);
        if (isFilled && !isInit)
        {
            // Stopped first, so that the layout's tween and AppearCard do not both drive the icon.
            KillTween();
            AppearCard();
        }
        Parts.EpicSkillCardEffectFrameObject?.SetActive(skillData.IsEpicSkill());
    }

    public override void SetState(bool isFold, bool isInit)
    {
        // The title is cleared for either side of the card; only InitSkillCard writes it again.
        base.SetState(isFold, isInit);
        SelectedSkillCardText?.Value = "";
    }

    public void ActionRemoveSkill()
    {
        // Only asks the controller; the slot's own display is not changed here.
        if (ActiveSkillData is { } card)
            SkillCardController.Instance.RemoveSkillFromSelection(card);
    }

    public void KillTween() => SelectedSkillCardAppearTweener?.Stop();

    [PublicAPI]
    public void OnSelectedSkillCardAppearTweenerFinished()
    {
        Icon.LocalScale = Vector3.One;
        SelectedSkillCardAppearFx?.SetActive(true);
    }

    protected override void Enabled()
    {
        base.Enabled();
        SelectedSkillCardAppearFx?.SetActive(false);
        // An appearance that was cut short may have left the icon tiny.
        Icon.LocalScale = Vector3.One;
    }

    protected override void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? skillData, bool selected)
    {
        base.HandleOnSkillCardSelectionStateChanged(skillData, selected);
        // The base sees every change, but the button, tint and effect react only to this slot's
        // card.
        if (!IsOwn(skillData))
            return;
        SelectedSkillCardRemoveButton?.SetActive(selected);
        if (selected)
            TintAsUsable();
        else
            SelectedSkillCardAppearFx?.SetActive(false);
    }

    /// <summary>A slot does not count the spare copies.</summary>
    protected override void HandleOnSkillCardAmountChanged(ActiveSkillData skillData) { }

    // the base greys a card out when its only copy is the one in this slot
    private void TintAsUsable()
    {
        Parts.TintPicture(true);
        Parts.TintStock(true);
    }
}
