namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Rooms;

/// <summary>One local client's proxy for a room on another server.</summary>
internal sealed class RemoteRoom : IRoomHandle
{
    private readonly IRoomGrain room;
    private readonly Session session;
    private readonly MessageBatcher batcher;
    private volatile bool isLeaving;

    public RemoteRoom(IRoomGrain room, Session session)
    {
        this.room = room;
        this.session = session;
        batcher = new MessageBatcher(DeliverAsync, HandleRoomLost);
    }

    public string? Receive(Session sender, ReadOnlySpan<byte> message)
    {
        isLeaving |= message[0] == (byte)ClientMessage.LeaveRoom;
        batcher.Send(sender.SessionId, message, isReliable: true);
        return null;
    }

    public void Leave(Session leaving) => _ = Task.Run(() => LeaveAsync(leaving.SessionId));

    private async Task DeliverAsync(byte[] batch)
    {
        var result = await room.Receive(session.SessionId, batch);
        if (result.Refusal is { } refusal)
            session.Refuse(refusal);
        if (!result.IsInRoom && !isLeaving)
            HandleRoomLost();
    }

    private async Task LeaveAsync(Guid leaving)
    {
        try
        {
            await room.Leave(leaving);
        }
        catch (Exception)
        {
            // the room's server has failed, and the room with it
        }
    }

    /// <summary>Disconnects the client, unless it has left the room in the meantime.</summary>
    private void HandleRoomLost()
    {
        if (session.Room == this)
            session.Disconnect(ConnectionFailure.ServerClosed);
    }
}
