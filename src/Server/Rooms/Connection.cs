namespace Marchwyn.Server.Rooms;

using System.Net;

/// <summary>
/// A local room's connection to one of its players, who is a client of this server or of another one.
/// </summary>
internal abstract class Connection(Guid sessionId, IPAddress address)
{
    /// <summary>Identifies the client in the whole cluster.</summary>
    public Guid SessionId => sessionId;

    public IPAddress Address => address;

    /// <summary>The player's actor number; set by the room.</summary>
    public int Actor { get; set; }

    /// <summary>Called by the room when the player has a seat, before anything is sent.</summary>
    public virtual void OnEntered(HostedRoom room) { }

    /// <summary>Called by the room when it has removed the player, for whatever reason.</summary>
    public virtual void OnLeft() { }

    /// <summary>
    /// Called by the room when this much of it waits until the player has received what he was sent
    /// (<see cref="SendBacklog"/>).
    /// </summary>
    public virtual void HandleWaiting(int bytes) { }

    public abstract void Send(ReadOnlySpan<byte> message, bool isReliable);
}
