namespace Marchwyn.Server.Rooms;

/// <summary>The way to a player of a room hosted here: a client of this server, or one that another server passes on.</summary>
internal abstract class Line
{
    /// <summary>The player's number in the room; the room sets it.</summary>
    public int Actor { get; set; }

    /// <summary>The room tells its player's line that it is in, before anything is sent.</summary>
    public virtual void Enter(HostedRoom room) { }

    public abstract void Send(ReadOnlySpan<byte> message, bool isReliable);
}
