namespace Marchwyn.Server.Rooms;

/// <summary>The way to a player of a room hosted here: a client of this server, or one that another server passes on.</summary>
internal abstract class Line(Guid sessionId)
{
    /// <summary>Identifies the client in the whole cluster.</summary>
    public Guid SessionId => sessionId;

    /// <summary>The player's number in the room; the room sets it.</summary>
    public int Actor { get; set; }

    /// <summary>The room tells its player's line that it is in, before anything is sent.</summary>
    public virtual void Enter(HostedRoom room) { }

    /// <summary>Called by the room when it has removed the player, for whatever reason.</summary>
    public virtual void OnLeft() { }

    public abstract void Send(ReadOnlySpan<byte> message, bool isReliable);
}
