/*
 * Carries a room's messages to one player through his server's link, and hands his own to the
 * room.
 */
namespace Marchwyn.Server.Cluster;

using Marchwyn.Server.Rooms;

/// <summary>A player of a room here whose connection another server holds.</summary>
internal sealed class DistantLine(GateLink link, Guid sessionId) : Line(sessionId)
{
    private HostedRoom? room;

    public override void Enter(HostedRoom entered)
    {
        // Set before Add, which on a lost link starts Leave at once; without a room, Leave would
        // do nothing.
        room = entered;
        link.Add(this);
    }

    public override void OnLeft()
    {
        room = null;
        link.Remove(this);
    }

    public override void Send(ReadOnlySpan<byte> message, bool isReliable) => link.Send(SessionId, message, isReliable);

    public string? Receive(ReadOnlySpan<byte> message) => room?.Receive(this, message);

    public void Leave() => room?.Leave(this);
}
