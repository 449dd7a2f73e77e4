/*
 * Plays the card's flips, punches, highlights and appearance. Each method gets a fresh
 * CardAnimation from Animate and chains its steps onto it. Without an animation parent Animate
 * returns null, and the whole chain is skipped. The animation field holds the latest one, which is
 * completed before another begins, so two never compete for the same card.
 */
namespace Marchwyn.UI;

// The card's short animations.
public partial class UISkillCard
{
    /// <summary>
    /// HighlightCard ends at this scale and the DeHighlight animations begin at it, so the card
    /// does not jump between them.
    /// </summary>
    private const float HighlightScale = 1.2f;
    private const float LeadInSeconds = 0.25f;

    private static readonly Vector3 BackAngles = new(0, 180, 0);

    public static event Action? OnGambleWon;

    private CardAnimation? animation;

    /// <summary>Turns the card to its back or its face; with <paramref name="isInit"/> at once.</summary>
    public virtual void SetState(bool isFold, bool isInit)
    {
        IsFold = isFold;
        if (isInit)
        {
            // Completed first, or the running animation would go on turning the card away from the
            // angles set next.
            animation?.Complete();
            Parts.SkillCardAnimationParent?.LocalAngles = isFold ? BackAngles : Vector3.Zero;
        }
        else if (isFold)
            FlipCloseCard(false);
        else
            FlipOpenCard();
    }

    public void QuickPunchHighlightCard() => Punch(0.9f, 1.05f);

    public void PunchHighlightCard() => Punch(0.7f, 1.1f);

    /// <summary>The card stays large until one of the DeHighlight animations.</summary>
    [PublicAPI]
    public void HighlightCard() =>
        Animate(1, LeadInSeconds)
            ?.Lift()
            .ScaleCard(0, HighlightScale, 0.5f)
            .Flash(0, Color.White)
            .ScaleIcon(0, HighlightScale, 0.25f, Ease.OutQuint)
            .ShakeIcon(0, 0.25f)
            .ScaleIcon(0.5f, 1, 0.25f, Ease.OutQuint)
            .End();

    /// <summary>
    /// The card rests at its large size for 1.25 seconds, the lead-in plus the start time, before
    /// it shrinks.
    /// </summary>
    [PublicAPI]
    public void DeHighlightCard() => Animate(HighlightScale, LeadInSeconds)?.Settle(1).Flash(1, Color.White).End();

    [PublicAPI]
    public void DeHighlightCardLost() =>
        Animate(HighlightScale, LeadInSeconds)?.Settle(1).Flash(1, new Color(1, 0, 0)).End();

    [PublicAPI]
    public void DeHighlightCardWon()
    {
        // Raised as the animation is started, not when it ends, and only by a card that can be
        // animated.
        if (Parts.SkillCardAnimationParent is not null)
            OnGambleWon?.Invoke();
        Animate(HighlightScale, LeadInSeconds)
            ?.ScaleIcon(0, 1.3f, 0.5f, Ease.OutQuint)
            .ShakeIcon(0, 0.5f)
            .Settle(0.75f)
            .Flash(0.75f, new Color(0, 1, 0))
            .End();
    }

    /// <summary>
    /// The icon is hidden at once and grows from nothing while the frame fades in; the card settles
    /// 1.25 seconds after the call.
    /// </summary>
    public void AppearCard() =>
        Animate(1, LeadInSeconds)
            ?.Reveal(0.1f)
            .Lift()
            .ScaleCard(0, HighlightScale, 0.5f)
            .Flash(0, Color.White)
            .ScaleIcon(0, HighlightScale, 0.75f, Ease.OutQuint)
            .ShakeIcon(0, 0.75f)
            .Settle(1)
            .Flash(1, Color.White)
            .End();

    /// <summary>
    /// Makes five turns in two seconds. Nothing settles it, so the card stays large and lifted
    /// until another animation.
    /// </summary>
    public void SpinCard() =>
        Animate(HighlightScale, LeadInSeconds)
            ?.Lift()
            .ScaleCard(0, HighlightScale, 0.5f)
            .Turn(new Vector3(0, 5 * 360, 0), 2)
            .End();

    public void FlipOpenCard() => Flip(Vector3.Zero);

    public void FlipCloseCard(bool instant)
    {
        if (!instant)
            Flip(BackAngles);
        else
            Animate(1, 0)?.SetAngles(BackAngles).Drop(0);
    }

    /// <summary>
    /// Presses the card in for 0.1 seconds, lets it spring to the released scale by 0.35, and
    /// settles it from 0.4.
    /// </summary>
    private void Punch(float pressedScale, float releasedScale) =>
        Animate(1, 0)
            ?.Flash(0, Color.White)
            .Lift()
            .ScaleCard(0, pressedScale, 0.1f)
            .ScaleIcon(0, pressedScale, 0.1f, Ease.OutQuint)
            .ScaleCard(0.1f, releasedScale, 0.25f)
            .ScaleIcon(0.1f, releasedScale, 0.25f, Ease.OutQuint)
            .ShakeIcon(0.1f, 0.25f)
            .Settle(0.4f)
            .Flash(0.4f, Color.White, fadeDelay: 0)
            .End();

    /// <summary>
    /// The card grows while it turns, and shrinks from 0.5 on. Settle straightens only the icon, so
    /// the new side stays up.
    /// </summary>
    private void Flip(Vector3 angles) =>
        Animate(1, LeadInSeconds)
            ?.Lift(depth: 0)
            .ScaleCard(0, HighlightScale, 0.5f)
            .Turn(angles, 0.5f)
            .Settle(0.5f)
            .Flash(0.5f, Color.White, fadeDelay: 0)
            .End();

    /// <summary>Finishes the animation before, so that a tap during a flip cannot leave the card half turned.</summary>
    private CardAnimation? Animate(float startScale, float leadInSeconds)
    {
        if (Parts.SkillCardAnimationParent is not { } card)
            return null;
        // Must come before the constructor, whose starting pose the old sequence would otherwise
        // overwrite.
        animation?.Complete();
        return animation = new CardAnimation(card, Parts, startScale, leadInSeconds);
    }
}
