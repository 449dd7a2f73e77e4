/*
 * Brings a late joiner's groups in line with the master's: Started asks the master, the throttle
 * passes the actor number on to SendSizes, and ReceiveSizes applies the answer. Sizes are matched
 * to groups by position alone, so both clients must list their groups in the same order.
 */
namespace Marchwyn.Pickups;

/// <summary>The island's groups of free soldiers. Late joiners get their current state from the master.</summary>
public sealed class MercenaryGroups : Component
{
    private const float AnswerSeconds = 1;

    private NetworkView view;
    private RequestThrottle requests;

    private List<Mercenary> Groups => Object.GetAllInChildren<Mercenary>(includeInactive: true);

    protected override void Created()
    {
        view = Object.GetRequired<NetworkView>();
        requests = new RequestThrottle(this, AnswerSeconds, SendSizes);
    }

    protected override void Started()
    {
        if (Multiplayer.Client is { IsInRoom: true, IsMaster: false })
            view.Call(nameof(RequestSizes), CallTarget.Master);
    }

    private void SendSizes(int actor)
    {
        // The player may have left before the answer goes out; then nothing is sent.
        if (Multiplayer.Client.Room.Find(actor) is { } player)
            view.Call(
                nameof(ReceiveSizes),
                player,
                Groups.Select(static group => group.IsAnySoldierActive() ? group.GroupSize : (byte)0).ToArray()
            );
    }

    [RemoteCall]
    private void RequestSizes(MessageInfo info) => requests.Request(info.Sender.Actor);

    [RemoteCall(From = Sender.Master)]
    private void ReceiveSizes(byte[] sizes)
    {
        // Zip stops at the shorter list, so surplus groups keep their state.
        foreach (var (group, size) in Groups.Zip(sizes))
            group.SetSize(size);
    }
}
