namespace Marchwyn.UI;

/// <summary>A row of emoji buttons over a soft shade.</summary>
public sealed class UIShowEmojiReactionButtons : Component
{
    private const float GradientAlpha = 0.6f;
    private const float FadeSeconds = 0.5f;

    private Tween? fade;

    public List<UIEmojiReactionButton> EmojisButtons { get; set; } = [];

    /// <summary>Without it the row's object stays active after its buttons have gone.</summary>
    public Image? GradientImage { get; set; }
    public bool HideAutomatically { get; set; } = true;

    /// <summary>Slides the buttons in, also while they are still sliding out.</summary>
    /// <param name="isInViewportEmoji">The emoji appears on everybody's screen, not at the sender's army.</param>
    public void Init(bool isInViewportEmoji)
    {
        foreach (var button in EmojisButtons)
        {
            button.Object.SetActive(false);
            button.Init(isInViewportEmoji, HideAutomatically);
            button.Object.SetActive(true);
        }
        fade?.Stop();
        GradientImage?.Color = Color.White.WithAlpha(0);
        fade = GradientImage?.FadeTo(GradientAlpha, FadeSeconds);
        CancelCalls();
        if (HideAutomatically)
            CallLater(nameof(FadeOut), UIEmojiReactionButton.AutoHideSeconds);
    }

    public void Hide()
    {
        foreach (var button in EmojisButtons)
            button.Hide();
        FadeOut();
    }

    protected override void Enabled() => UIEmojiReactionButton.OnShowEmojiReaction += HandleOnShowEmojiReaction;

    protected override void Disabled()
    {
        UIEmojiReactionButton.OnShowEmojiReaction -= HandleOnShowEmojiReaction;
        CancelCalls();
        fade?.Stop();
    }

    private void HandleOnShowEmojiReaction(int emojiId) => FadeOut();

    private void FadeOut()
    {
        fade?.Stop();
        fade = GradientImage?.FadeTo(0, FadeSeconds).OnEnd(() => Object.SetActive(false));
    }
}
