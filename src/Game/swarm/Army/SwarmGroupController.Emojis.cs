namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    /// <summary>-1: any of the first four.</summary>
    public void SendEmojiReaction(int emojiId, bool isInViewportEmoji)
    {
    }

    public void RequestEmojiReaction(int actorId, Vector3 pos, int emojiId, int swarmGroupId, bool isInViewportEmoji)
    {
    }
}
