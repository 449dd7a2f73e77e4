/*
 * Slides an emoji button in when it is enabled, and out again after a press or a timeout. A press
 * sends the emoji and raises a static event that every enabled button listens to, the pressed one
 * included, so the whole set hides together. Hide ends by deactivating the object, and Disabled
 * then removes the listener, the timer and the tween.
 */
namespace Marchwyn.UI;

/// <summary>Sends one emoji. A press makes all emoji buttons slide away.</summary>
public sealed class UIEmojiReactionButton : Component
{
    public const float AutoHideSeconds = 2;

    private const float SlideDistance = 50;
    private const float SlideInSeconds = 0.5f;
    private const float FadeSeconds = 0.25f;

    private static readonly Color HiddenColor = new(0, 1, 1, 0);

    public delegate void OnShowEmojiReactionHandler(int emojiId);

    public static event OnShowEmojiReactionHandler? OnShowEmojiReaction;

    private Vector2 localPosition;
    private Vector2 localResetPosition;
    private bool isInViewportEmoji;
    private bool hideAutomatically;
    private Tween? animation;

    public int EmojiId { get; set; }
    public Button Button { get; set; }
    public Image Icon { get; set; }
    public Image Background { get; set; }

    /// <summary>
    /// Call this before the object is activated, because Enabled reads hideAutomatically to start
    /// the timer.
    /// </summary>
    public void Init(bool isInViewportEmoji, bool hideAutomatically) =>
        (this.isInViewportEmoji, this.hideAutomatically) = (isInViewportEmoji, hideAutomatically);

    public void ActionSendEmojiReaction()
    {
        // the press must not count as an order on the battlefield
        if (InputController.Instance.Exists())
            InputController.Instance.ActionFreezeCoolDownIsActive = true;
        SwarmGroupController.Instance.OrNull()?.SendEmojiReaction(EmojiId, isInViewportEmoji);
        OnShowEmojiReaction?.Invoke(EmojiId);
    }

    public void Hide()
    {
        // IsInteractable also marks a button that is already sliding away, so a timeout after a
        // press doesn't start the animation again.
        if (!IsRunning || !Button.IsInteractable)
            return;
        Button.IsInteractable = false;
        Animate(HiddenColor, Object.Rect.MoveTo(localResetPosition, FadeSeconds).Ease(Ease.InQuint))
            .OnEnd(() => Object.SetActive(false));
    }

    protected override void Created()
    {
        // Read once, before Enabled first moves the button, so the resting place doesn't drift
        // when it is shown again.
        localPosition = Object.Rect.At;
        // away from the screen's centre, which is the world's origin
        var outward = Object.Position.AsVector2();
        // The hidden place lies 50 units further out: for a button straight above the centre the
        // direction is (0, 1), so it hides 50 above its resting place. A button exactly at the
        // centre has no direction, and normalizing zero would give NaN, so it only fades.
        localResetPosition =
            localPosition + (outward == Vector2.Zero ? outward : Vector2.Normalize(outward)) * SlideDistance;
    }

    protected override void Enabled()
    {
        Button.IsInteractable = true;
        Icon.Color = Background.Color = HiddenColor;
        // A previous slide may have been stopped anywhere, so position and colour are set back
        // before the new one starts.
        Object.Rect.At = localResetPosition;
        Animate(Color.White, Object.Rect.MoveTo(localPosition, SlideInSeconds).Ease(Ease.OutQuint));
        OnShowEmojiReaction += HandleOnShowEmojiReaction;
        if (hideAutomatically)
            CallLater(nameof(Hide), AutoHideSeconds);
    }

    protected override void Disabled()
    {
        OnShowEmojiReaction -= HandleOnShowEmojiReaction;
        // A leftover timer could otherwise hide the button too early the next time it is shown.
        CancelCalls();
        animation?.Stop();
    }

    /// <summary>
    /// Slide and fades start together as one sequence, which replaces the running one so that
    /// showing and hiding don't pull against each other.
    /// </summary>
    private Tween Animate(Color color, Tween slide)
    {
        animation?.Stop();
        return animation = Tweens
            .Sequence(this)
            .Insert(0, slide)
            .Insert(0, Icon.ColorTo(color, FadeSeconds))
            .Insert(0, Background.ColorTo(color, FadeSeconds));
    }

    /// <summary>
    /// The id is ignored, since a press on any emoji hides this button too.
    /// </summary>
    private void HandleOnShowEmojiReaction(int emojiId) => Hide();
}
