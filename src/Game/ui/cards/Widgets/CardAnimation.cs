/*
 * Collects the tweens of one card animation in a single sequence, through calls that can be
 * chained. The constructor puts the card and its icon into a known starting pose at once. Each
 * step is then inserted at its own start time, so steps may overlap and their times do not depend
 * on the order of the calls. End adds a pause after the last step, and Complete jumps to the final
 * state.
 */
namespace Marchwyn.UI;

/// <summary>Builds and plays one animation of a card. Start times are seconds after the lead-in.</summary>
internal sealed class CardAnimation
{
    private const float LiftDepth = 10;
    private const float SettleSeconds = 0.25f;
    private const float TrailingSeconds = 0.25f;
    private const float ShakeDegrees = 5;

    private static readonly Color Transparent = Color.White.WithAlpha(0);

    private readonly SceneObject card;
    private readonly SkillCardParts parts;
    private readonly float leadInSeconds;
    private readonly Sequence sequence;

    /// <summary>
    /// The reset is immediate and does not wait for the lead-in; only the card's scale is chosen by
    /// the caller.
    /// </summary>
    public CardAnimation(SceneObject card, SkillCardParts parts, float startScale, float leadInSeconds)
    {
        (this.card, this.parts, this.leadInSeconds) = (card, parts, leadInSeconds);
        card.LocalScale = new Vector3(startScale);
        Icon.LocalScale = Vector3.One;
        Icon.LocalRotation = Quaternion.Identity;
        parts.SkillCardWhiteFlashImage.Color = Transparent;
        sequence = Tweens.Sequence(card);
    }

    private SceneObject Icon => parts.SkillCardIconImage.Object;

    public CardAnimation ScaleCard(float start, float scale, float seconds, Ease ease = Ease.OutQuad) =>
        Add(start, card.ScaleTo(scale, seconds).Ease(ease));

    public CardAnimation ScaleIcon(float start, float scale, float seconds, Ease ease = Ease.OutQuad) =>
        Add(start, Icon.ScaleTo(scale, seconds).Ease(ease));

    public CardAnimation ShakeIcon(float start, float seconds) =>
        Add(start, Icon.ShakeRotation(new Vector3(0, 0, ShakeDegrees), seconds));

    /// <summary>
    /// Start 1 with a lead-in of 0.25 reaches the colour at 1.35 seconds, when the default delay
    /// lets the fade begin, and is clear again at 1.6.
    /// </summary>
    public CardAnimation Flash(float start, Color color, float fadeDelay = 0.1f) =>
        Add(start, parts.SkillCardWhiteFlashImage.ColorTo(color, 0.1f))
            .Add(start + fadeDelay, parts.SkillCardWhiteFlashImage.ColorTo(Transparent, 0.25f));

    /// <summary>
    /// Axis 2 is the depth, which Drop brings back to 0.
    /// </summary>
    public CardAnimation Lift(float depth = LiftDepth) => Add(0, card.MoveAxisTo(2, depth, 0.01f));

    public CardAnimation Drop(float start) => Add(start, card.MoveAxisTo(2, 0, 0.1f));

    /// <summary>
    /// Full rotation makes angles beyond 360 degrees count as whole turns instead of being
    /// shortened.
    /// </summary>
    public CardAnimation Turn(Vector3 angles, float seconds) =>
        Add(0, card.RotateTo(angles, seconds, isFullRotation: true));

    public CardAnimation SetAngles(Vector3 angles)
    {
        card.LocalAngles = angles;
        return this;
    }

    /// <summary>Hides the icon and the frame at once, and fades the frame in.</summary>
    public CardAnimation Reveal(float start)
    {
        // The icon stays invisible until a later ScaleIcon step enlarges it.
        Icon.LocalScale = Vector3.Zero;
        if (parts.SkillCardBackgroundIconImage is not { } frame)
            return this;
        frame.Color = Transparent;
        return Add(start, frame.ColorTo(Color.White, 0.1f));
    }

    /// <summary>Returns the card and its icon to rest.</summary>
    public CardAnimation Settle(float start) =>
        ScaleCard(start, 1, SettleSeconds, Ease.OutQuint)
            .ScaleIcon(start, 1, SettleSeconds)
            .Drop(start)
            .Add(start, Icon.RotateTo(Vector3.Zero, SettleSeconds));

    /// <summary>
    /// Call it last, since the pause is appended behind the steps inserted so far.
    /// </summary>
    public void End() => sequence.AppendPause(TrailingSeconds);

    public void Complete() => sequence.Complete();

    private CardAnimation Add(float start, Tween tween)
    {
        sequence.Insert(leadInSeconds + start, tween);
        return this;
    }
}
