namespace Marchwyn.Server;

using Marchwyn.Rooms.Rules;

/// <summary>How much one server takes on, and how much it takes from one client. The defaults are several times what a match needs.</summary>
public sealed class ServerLimits
{
    public int Players { get; set; } = 10_000;

    /// <summary>Enough for a school, too few to fill the server from one place. This machine itself has no such limit.</summary>
    public int PlayersPerAddress { get; set; } = 200;

    public int Rooms { get; set; } = 5_000;

    /// <summary>Rooms that a lobby lists; random joins find the others too.</summary>
    public int ListedRooms { get; set; } = 100;

    /// <summary>
    /// What one client may send in the long run; for a moment it may send four times as much. A master tells about the fights
    /// of eight armies, and loses its place when it is taken for a flood.
    /// </summary>
    public int MessagesPerSecond { get; set; } = 400;

    public int BytesPerSecond { get; set; } = 256 * 1024;

    /// <summary>Refused messages after which a client is disconnected; one is forgiven every two seconds.</summary>
    public int Refusals { get; set; } = 20;

    /// <summary>Messages that wait for a client's receipt; one with more of them no longer listens.</summary>
    public int Unacknowledged { get; set; } = 10_000;

    /// <summary>A newcomer gets the properties of the room and of all its players in one message, so they are kept short.</summary>
    public RoomLimits Room { get; set; } = new() { PropertyBytes = 1_800 };
}
