/*
 * Sends an army's emoji, placed at its centre while it lives and at its last position once it is
 * dead, and shows a requested one over the army or hands it to the listeners of a static event.
 */
namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private const int AnyEmoji = -1;
    private const int EmojisForAny = 4;

    /// <summary>-1: any of the first four.</summary>
    public void SendEmojiReaction(int emojiId, bool isInViewportEmoji) =>
        networkSwarmGroup.SendEmojiReaction(
            IsAlive() ? GetGroupCenter() : lastSwarmPositon,
            emojiId == AnyEmoji ? RandomNumbers.Shared.Range(0, EmojisForAny) : emojiId,
            groupID,
            isInViewportEmoji
        );

    /// <summary>Shows an emoji over the army, or in the list on the screen.</summary>
    public void RequestEmojiReaction(int actorId, Vector3 pos, int emojiId, int swarmGroupId, bool isInViewportEmoji)
    {
        if (SwarmsController.Instance.OrNull()?.GetSwarmGroupByID(swarmGroupId) is not { } army)
            return;
        if (!isInViewportEmoji)
        {
            EmojiReactionIndicator.Object.SetActive(true);
            EmojiReactionIndicator.SetEmoji(pos, emojiId, actorId, army.GetPlayerName(), army.isPlayerGroup);
        }
        // An emoji over an army of this client reaches the listeners too, while one over a foreign
        // army reaches them only if it is meant for the viewport.
        if (isInViewportEmoji || army.IsMine())
            OnEmojiRequested?.Invoke(actorId, emojiId, army.groupID, army.GetPlayerName(), army.isPlayerGroup);
    }
}
