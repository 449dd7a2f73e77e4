namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Rooms;

/// <summary>A room on another server, for one client of this one.</summary>
internal sealed class DistantRoom : IRoomSide
{
    private readonly IRoomGrain room;
    private readonly Session session;
    private readonly ParcelPost post;
    private volatile bool isLeaving;

    public DistantRoom(IRoomGrain room, Session session)
    {
        this.room = room;
        this.session = session;
        post = new ParcelPost(DeliverAsync, _ => Lose());
    }

    public string? Receive(Session sender, ReadOnlySpan<byte> message)
    {
        isLeaving |= message[0] == (byte)ClientMessage.LeaveRoom;
        post.Send(sender.SessionId, message, isReliable: true);
        return null;
    }

    public void Leave(Session leaver) => _ = Task.Run(() => LeaveAsync(leaver.SessionId));

    private async Task DeliverAsync(byte[] parcel)
    {
        var reception = await room.Receive(session.SessionId, parcel);
        if (reception.Refusal is { } refusal)
            session.Refuse(refusal);
        if (!reception.IsIn && !isLeaving)
            Lose();
    }

    private async Task LeaveAsync(Guid leaver)
    {
        try
        {
            await room.Leave(leaver);
        }
        catch (Exception)
        {
            // the room's server has fallen, and the room with it
        }
    }

    /// <summary>The room fell with its server. A client that has left it in the meantime doesn't care.</summary>
    private void Lose()
    {
        if (session.Room == this)
            session.Disconnect(ConnectionFailure.ServerClosed);
    }
}
