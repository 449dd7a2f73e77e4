namespace Marchwyn.Server.Cluster;

using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Rooms;

/// <summary>A player of a room here whose connection another server holds.</summary>
internal sealed class DistantLine(GateLink link, Guid session) : Line
{
    private HostedRoom? room;

    public bool IsIn => room != null;

    public override void Enter(HostedRoom entered)
    {
        room = entered;
        link.Add(this);
    }

    public override void Send(ReadOnlySpan<byte> message, bool isReliable)
    {
        link.Send(session, message, isReliable);
        if (message[0] == (byte)ServerMessage.Left)
            Forget();
    }

    public string? Receive(ReadOnlySpan<byte> message) => room?.Receive(this, message);

    public void Leave()
    {
        room?.Leave(this);
        Forget();
    }

    private void Forget()
    {
        room = null;
        link.Remove(this);
    }
}
