namespace Marchwyn.UI;

/// <summary>The faces with which players answer each other.</summary>
public sealed class UIShowEmojiReactionButtons : Component
{
    public void Init(bool isInViewportEmoji) => Object.SetActive(true);

    public void Hide() => Object.SetActive(false);
}
