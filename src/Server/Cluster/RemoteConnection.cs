namespace Marchwyn.Server.Cluster;

using System.Net;
using Marchwyn.Server.Rooms;

/// <summary>A player in a local room who is connected to another server.</summary>
internal sealed class RemoteConnection(GatewayLink link, Guid sessionId, IPAddress address)
    : Connection(sessionId, address)
{
    private HostedRoom? room;

    public override void OnEntered(HostedRoom entered)
    {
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
