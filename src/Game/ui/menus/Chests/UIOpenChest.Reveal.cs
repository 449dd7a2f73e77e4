/*
 * Plays the reveal of one item as a routine that SetRandomChestItem starts. AnimateItem clears the
 * last reward, fills a skill or currency card, launches it, flips it, unfolds the name and
 * celebrates by stars; then it hands over the item and, after the last of several, deals them all
 * into a row. It shares items, tapCounter and isAnimationActive with the tap handling, and
 * EndReveal comes last because it lets the next tap count.
 */
namespace Marchwyn.UI;

// The reveal of one item: its card flies out face down, flips, and unfolds its name.
public sealed partial class UIOpenChest
{
    private const float CardScale = 2.1f;
    /// <summary>
    /// 0.2 * 2.1 = 0.42, from which Launch grows the card to its full 2.1.
    /// </summary>
    private const float LaunchScale = 0.2f * CardScale;
    private const float GrowSeconds = 0.25f;
    private const float FlightSeconds = 0.65f;
    /// <summary>
    /// Shorter than the flight, so the flip starts at 0.5 seconds, with 0.15 seconds of the path
    /// still to go.
    /// </summary>
    private const float LaunchSeconds = 0.5f;
    private const float FlipSeconds = 0.5f;
    private const float UnfoldSeconds = 0.25f;
    private const float LabelSeconds = 0.1f;
    private const float RestSeconds = 0.25f;
    private const float LastItemSeconds = 1;
    private const float QuakePerStar = 5;
    private static readonly Vector3 LaunchPunch = new(-0.25f);
    private static readonly Color CurrencyColor = Color.White;

    /// <summary>By the number of stars, from one.</summary>
    private static readonly (Color Color, string Badge)[] Tiers =
    [
        (Color.Hex("#cb9662"), "Star_Copper"),
        (Color.Hex("#b4b4b4"), "Star_Silver"),
        (Color.Hex("#eab744"), "Star_Gold"),
        (Color.Hex("#bca6fb"), "Star_Epic"),
    ];

    /// <summary>The reward's display; the card's flight ends at its position.</summary>
    public SceneObject GoRewardObject { get; set; }
    public UISkillCard UiSkillCard { get; set; }
    public UICurrencySkillCard UiCurrencyCard { get; set; }
    public Text TextRewardName { get; set; }
    public Text TextCurrencyRewardValue { get; set; }
    public Image ImageStars { get; set; }

    /// <summary>The panel that unfolds from under the card.</summary>
    public SceneObject TransformRewardContent { get; set; }
    public SceneObject TransformPathStart { get; set; }
    public SceneObject TransformPathMiddle { get; set; }
    public SetFXColorByStars GoSkillCardOpenFxObject { get; set; }

    /// <summary>Shows the items together after the last reveal.</summary>
    public ChestItemRow ItemRow { get; set; }

    public IEnumerator<Wait> AnimateItem(ChestItem item)
    {
        HideReward();
        yield return Wait.EndOfFrame;
        var skill = item.FindSkill();
        // An item without a card skips the whole show but is still granted below.
        if ((item.IsCurrency() ? PrepareCurrency(item) : PrepareSkill(skill)) is { } card)
        {
            Launch(card);
            yield return Wait.Seconds(LaunchSeconds);
            card.FlipOpenCard();
            yield return Wait.Seconds(FlipSeconds);
            TransformRewardContent.ScaleTo(Vector3.One, UnfoldSeconds).Ease(Ease.OutBack);
            yield return Wait.Seconds(UnfoldSeconds);
            // Currency has no skill and celebrates like a single star.
            Celebrate(skill?.Stars ?? 1);
        }
        // Granted ahead of the waits that follow, so whoever leaves during the rest or the dealing
        // already has the item.
        item.GiveContentToPlayer();
        yield return Wait.Seconds(RestSeconds);
        // With three items this holds on the third tap only; a single item stays where it was
        // revealed.
        if (tapCounter == TapToClose && TapToClose > 1)
            yield return StartRoutine(LayOutAllItems());
        GoTapToContinue.SetActive(true);
        EndReveal();
    }

    /// <summary>Part of the last reveal, so that nobody leaves before he has seen what he got.</summary>
    private IEnumerator<Wait> LayOutAllItems()
    {
        yield return Wait.Seconds(LastItemSeconds);
        // A tap may have sped up the reveal; the dealing starts at normal speed, though another
        // tap can hurry it again.
        Time.Scale = 1;
        HideReward();
        AudioLocator.GetAudio().PlaySound(SoundId.Swoosh);
        // Starting at the reward's place and scale makes the last card seem to move on into the
        // row.
        yield return Wait.For(ItemRow.Deal(items, GoRewardObject.Position, CardScale));
    }

    private void HideReward()
    {
        GoTapToOpen.SetActive(false);
        GoTapToContinue.SetActive(false);
        GoRewardObject.SetActive(false);
        UiCurrencyCard.Object.SetActive(false);
        UiSkillCard.Object.SetActive(false);
        GoSkillCardOpenFxObject.Object.SetActive(false);
        // A running unfold would overwrite the folded state set next: a width of 0, which
        // AnimateItem later scales back to one.
        Tweens.Stop(TransformRewardContent);
        TransformRewardContent.LocalScale = new Vector3(0, 1, 1);
        ScaleLabels(0, 0);
        // Both go off here, and the prepare method for the item's kind turns on its own: the
        // amount for currency, the stars for a skill.
        TextCurrencyRewardValue.IsEnabled = false;
        ImageStars.IsEnabled = false;
    }

    private UICurrencySkillCard PrepareCurrency(ChestItem item)
    {
        UiCurrencyCard.InitSkillCard(item);
        TextCurrencyRewardValue.Value = $"{item.RndValue}";
        TextCurrencyRewardValue.IsEnabled = true;
        TextRewardName.Term = $"RewardType.{item.ItemType}";
        TextRewardName.Color = TextCurrencyRewardValue.Color = CurrencyColor;
        return UiCurrencyCard;
    }

    /// <summary>Null for an item that has no card.</summary>
    private UISkillCard? PrepareSkill(ActiveSkillData? skill)
    {
        if (skill is null)
            return null;
        UiSkillCard.InitSkillCard(skill, isInit: true);
        // Stars 1 to 4 become index 0 to 3, so 3 gives Star_Gold. The clamp keeps other numbers
        // inside the table: 0 counts as 1, and 6 as 4.
        var (color, badge) = Tiers[Math.Clamp(skill.Stars, 1, Tiers.Length) - 1];
        ImageStars.Sprite = AtlasManager.FindMenuSprite(badge);
        ImageStars.IsEnabled = true;
        TextRewardName.Term = skill.TitleTerm;
        TextRewardName.Color = color;
        return UiSkillCard;
    }

    private void Launch(UISkillCard card)
    {
        card.SetState(isFold: true, isInit: true);
        card.Object.SetActive(true);
        GoRewardObject.SetActive(true);
        // A growth or flight left from the previous reveal would pull the card away from the start
        // set below.
        Tweens.Stop(card.Object);
        card.Object.LocalScale = new Vector3(LaunchScale);
        card.Object.Position = TransformPathStart.Position;
        card.Object.ScaleTo(CardScale, GrowSeconds);
        card.Object.FollowPath([TransformPathMiddle.Position, GoRewardObject.Position], FlightSeconds);
        CanvasGroupGoldChestOpen.Object.PunchScale(LaunchPunch, ChestSeconds, vibrato: 6, elasticity: 0.5f);
    }

    private void Celebrate(int stars)
    {
        ScaleLabels(1, LabelSeconds);
        GoSkillCardOpenFxObject.Object.SetActive(true);
        GoSkillCardOpenFxObject.SetFXColor(stars);
        // Three stars shake the stage by 3 * 5 = 15 pixels.
        Stage.Quake(QuakePerStar * stars);
    }

    private void ScaleLabels(float scale, float seconds)
    {
        TextRewardName.Object.ScaleTo(scale, seconds);
        TextCurrencyRewardValue.Object.ScaleTo(scale, seconds);
        ImageStars.Object.ScaleTo(scale, seconds);
    }
}
