namespace Marchwyn.UI;

/// <summary>The buttons for emoji reactions.</summary>
public sealed class UIShowEmojiReactionButtons : Component
{
    public void Init(bool isInViewportEmoji) => Object.SetActive(true);

    public void Hide() => Object.SetActive(false);
}
