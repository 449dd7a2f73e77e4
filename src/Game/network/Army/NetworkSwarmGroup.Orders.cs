/*
 * Carries what an army's owner orders, such as moving, gathering, using a power-up or sending an
 * emoji, to the clients. A Send method calls its Request counterpart on all of them, the owner's
 * included, and that one hands the order to the swarm group controller. Positions travel as
 * Vector2 and become Vector3 again on arrival.
 */
namespace Marchwyn.Network;

using System.ComponentModel.DataAnnotations;

public sealed partial class NetworkSwarmGroup
{
    public void SendOnSwarmMove(Vector3 tapPoint) =>
        view.Call(nameof(RequestOnMoveToPoint), CallTarget.All, Helpers.Vector3ToVector2(tapPoint));

    /// <summary>The army gathers at the point.</summary>
    public void SendOnSwarmStop(Vector3 tapPoint)
    {
        var point = Helpers.Vector3ToVector2(tapPoint);
        // In the tutorial the handler is called directly, so the order takes effect at once and no
        // message is sent.
        if (TutorialController.Instance.IsInTutorial)
            RequestOnStoppGroupMovement(point);
        else
            view.Call(nameof(RequestOnStoppGroupMovement), CallTarget.All, point);
    }

    public void SendPowerUpUsed(PowerUp.PowerUpType powerUpType) =>
        view.Call(nameof(RequestPowerUpUsed), CallTarget.All, powerUpType);

    /// <summary>
    /// The local actor number goes along because receivers compare it with the message's real
    /// sender.
    /// </summary>
    public void SendEmojiReaction(Vector3 position, int emojiId, int swarmGroupId, bool isInViewportEmoji) =>
        view.Call(
            nameof(RequestEmojiReaction),
            CallTarget.All,
            Multiplayer.Client.LocalPlayer.Actor,
            Helpers.Vector3ToVector2(position),
            emojiId,
            swarmGroupId,
            isInViewportEmoji
        );

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnMoveToPoint(Vector2 target) =>
        swarmGroupController.RequestOnMoveToPoint(Helpers.Vector2ToVector3(target));

    [RemoteCall(From = Sender.Owner)]
    private void RequestOnStoppGroupMovement(Vector2 tapPoint) =>
        swarmGroupController.RequestOnStoppGroupMovement(Helpers.Vector2ToVector3(tapPoint));

    /// <summary>
    /// Each client checks its own copy of the army, and a refused call changes nothing there.
    /// </summary>
    [RemoteCall(From = Sender.Owner)]
    private void RequestPowerUpUsed(PowerUp.PowerUpType powerUpType, MessageInfo info)
    {
        // every client draws a shrine's power-up itself, so only the owner knows its type
        if (!RefuseUnless(swarmGroupController.CurrentPowerUpManager.HasPowerUp(), info))
            swarmGroupController.RequestPowerUpUsed(powerUpType);
    }

    [RemoteCall(From = Sender.Owner)]
    private void RequestEmojiReaction(
        int actorId,
        Vector2 position,
        [Range(0, NetworkController.EmojiCount - 1)] int emojiId,
        int swarmGroupId,
        bool isInViewportEmoji,
        MessageInfo info
    )
    {
        // Both ids are plain arguments that a sender can fill in freely, so they must match the
        // real sender and this army before the emoji is passed on.
        if (actorId != info.Sender.Actor || swarmGroupId != swarmGroupController.GetGroupID())
        {
            Log.Warning($"an emoji is ignored: {info.Sender} sent it in another's name");
            return;
        }
        swarmGroupController.RequestEmojiReaction(
            actorId,
            Helpers.Vector2ToVector3(position),
            emojiId,
            swarmGroupId,
            isInViewportEmoji
        );
    }
}
