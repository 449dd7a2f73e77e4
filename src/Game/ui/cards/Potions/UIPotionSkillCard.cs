/*
 * Draws a buff on the parts of a skill card and marks it when chosen. A press raises a static
 * event that all enabled potion cards receive, the pressed one included, so each decides by the
 * buff's Id whether to glow, and the former choice goes dark without a list of cards being kept.
 */
namespace Marchwyn.UI;

/// <summary>A buff drawn as a card that the player can choose. It follows no events of the collection.</summary>
public sealed class UIPotionSkillCard : UISkillCard
{
    private const float PulseSeconds = 1;
    private const float PulseMinAlpha = 0.4f;
    private const float PulseScale = 1.03f;

    public delegate void OnPotionCardSelectedHandler(Buff selectedBuff);

    public static event OnPotionCardSelectedHandler? OnPotionCardSelected;

    private Buff? currentBuff;

    public SceneObject? GoEmptySlot { get; set; }
    public SceneObject? GoFilledSlot { get; set; }

    /// <summary>Holds the image that pulses on the chosen card.</summary>
    public SceneObject SelectedPotionCardFx { get; set; }
    public Text? PotionCardTitleText { get; set; }

    public void InitSkillCard(Buff? buff, bool setDummyAmount)
    {
        currentBuff = buff;
        // The two slots are swapped only when both are set; a card without them keeps its look
        // when the buff is null.
        if (GoEmptySlot is not null && GoFilledSlot is not null)
        {
            GoEmptySlot.SetActive(buff is null);
            GoFilledSlot.SetActive(buff is not null);
        }
        if (buff is null)
            return;
        // Clears the mark that an earlier choice may have left on this card.
        SelectedPotionCardFx.SetActive(false);
        Parts.SkillCardIconImage.Color = Parts.ActivatedIconColor;
        Show(Parts.SkillCardBackgroundIconImage, "SkillCardBackground_5");
        Show(Parts.SkillCardAmountBackgroundImage, "Tab_Bubble");
        PotionCardTitleText?.Value = Texts.Get(buff.Title);
        Parts.SkillCardAmountText?.Value = "1";
    }

    public override void SetState(bool isFold, bool isInit)
    {
        base.SetState(isFold, isInit);
        // Blanks the title whenever the state is set, so the buff's name must be written after it,
        // as InitSkillCard does.
        PotionCardTitleText?.Value = "";
    }

    public void ActionSelectCard()
    {
        // An empty card announces nothing but still gives the punch as feedback.
        if (currentBuff is not null)
            OnPotionCardSelected?.Invoke(currentBuff);
        QuickPunchHighlightCard();
    }

    public void HandleOnPotionCardSelected(Buff selectedBuff)
    {
        var effect = SelectedPotionCardFx;
        effect.SetActive(selectedBuff.Id == currentBuff?.Id);
        // Cards that weren't chosen end here with their effect hidden.
        if (!effect.IsActive || effect.GetInChildren<Image>() is not { } glow)
            return;
        // Old loops are stopped and the start values restored, so choosing the same card twice
        // doesn't stack tweens. The glow then swings between 0.4 and 1 alpha and the scale between
        // 1 and 1.03, one second each way.
        Tweens.Stop(effect);
        Tweens.Stop(glow);
        glow.Color = Color.White.WithAlpha(PulseMinAlpha);
        effect.LocalScale = Vector3.One;
        glow.FadeTo(1, PulseSeconds).Loop(pingPong: true);
        effect.ScaleTo(PulseScale, PulseSeconds).Loop(pingPong: true);
    }

    protected override void Enabled() => OnPotionCardSelected += HandleOnPotionCardSelected;

    protected override void Disabled() => OnPotionCardSelected -= HandleOnPotionCardSelected;

    private void Show(Image? image, string spriteName)
    {
        image?.Color = Parts.ActivatedIconColor;
        image?.Sprite = AtlasManager.FindMenuSprite(spriteName);
    }
}
