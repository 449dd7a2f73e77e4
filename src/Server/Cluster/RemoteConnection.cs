namespace Marchwyn.Server.Cluster;

using System.Net;
using Marchwyn.Server.Rooms;

/// <summary>A player in a local room who is connected to another server.</summary>
internal sealed class RemoteConnection(
    GatewayLink link,
    Guid sessionId,
    IPAddress address,
    AddressUse addressUse,
    SendBacklog backlog
) : Connection(sessionId, address)
{
    private HostedRoom? room;
    private bool isAbandoned;
    private int waitingPackets;
    private int waitingInRoom;
    private int batch;
    private int waitingInBatch;

    public override void OnEntered(HostedRoom entered)
    {
        room = entered;
        link.Add(this);
    }

    public override void OnLeft()
    {
        room = null;
        link.Remove(this);
        isAbandoned = true;
        backlog.TryUpdate(ref waitingPackets, 0, addressUse);
    }

    public override void HandleWaiting(int bytes)
    {
        waitingInRoom = bytes;
        CountWaitingPackets();
    }

    public override void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        if (isAbandoned)
            return;
        int next = link.Send(SessionId, message, isReliable);
        // what went into earlier batches is on its way
        waitingInBatch = message.Length + (next == batch ? waitingInBatch : 0);
        batch = next;
        CountWaitingPackets();
    }

    public string? Receive(ReadOnlySpan<byte> message) => room?.Receive(this, message);

    public void Leave() => room?.Leave(this);

    /// <summary>
    /// A player who needs too much leaves the room, so that he never fills the link for the others. His server ends his
    /// connection when it hears that he is in no room.
    /// </summary>
    private void CountWaitingPackets()
    {
        int packets = (waitingInRoom + waitingInBatch) / SendBacklog.PacketBytes;
        if (isAbandoned || backlog.TryUpdate(ref waitingPackets, packets, addressUse))
            return;
        isAbandoned = true;
        // the room is in the middle of sending
        Task.Run(Leave);
    }
}
