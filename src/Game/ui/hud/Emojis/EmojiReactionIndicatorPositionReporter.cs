namespace Marchwyn.UI;

public sealed class EmojiReactionIndicatorPositionReporter : Component
{
    public void SetEmoji(Vector3 position, int emojiId, int actorId, string playerName, bool isPlayerGroup) { }
}
