namespace Marchwyn.Server;

using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Marchwyn.Rooms.Rules;

/// <summary>
/// The limits of one server and of each of its clients. The defaults are several times what a match needs.
/// </summary>
public sealed class ServerLimits
{
    /// <summary>
    /// For the server itself, and for what waits for slow clients. Of the rest, a stranger can take 0.8 MB with his part of a
    /// room's history, unfinished messages and requests over HTTP; an honest player takes 0.03 MB.
    /// </summary>
    private const int OwnMegabytes = 300;

    private static readonly int DefaultPlayers = (int)
        Math.Clamp((GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20) - OwnMegabytes, 100, 10_000);

    [Description("Connected clients. The default is one for each MB of memory beyond 300, from 100 to 10,000.")]
    public int Players { get; set; } = DefaultPlayers;

    // enough for a school, too few to fill the server from one place
    [Description(
        "Connected clients from one IP address. What they may do together grows with it; loopback has no limit."
    )]
    public int PlayersPerAddress { get; set; } = Math.Clamp(DefaultPlayers / 10, 32, 200);

    [Description("Limit this machine's own clients, too, as if they came from elsewhere.")]
    public bool Loopback { get; set; }

    [Description("Rooms hosted by this server.")]
    public int Rooms { get; set; } = 5_000;

    [Description("Rooms in a lobby's list; random joins find the others too.")]
    public int ListedRooms { get; set; } = 100;

    // a master with seven bots sends up to 57 a second, and answers the questions of up to four newcomers
    [Description("Sustained messages a second from one client; a burst may be four times as many.")]
    [Range(1, int.MaxValue)]
    public int MessagesPerSecond { get; set; } = 200;

    // that master sends up to 8 KB; a room in which somebody sent 256 KB lost its players with slow connections
    [Description("Sustained bytes a second from one client; a burst may be four times as many.")]
    [Range(1, int.MaxValue)]
    public int BytesPerSecond { get; set; } = 32 * 1024;

    [Description("Refused messages after which a client is disconnected; one is forgiven every two seconds.")]
    [Range(1, int.MaxValue)]
    public int Refusals { get; set; } = 20;

    [Description(
        "Packets that wait until clients have received earlier ones; one client may have a tenth, one address a quarter."
    )]
    public int Unacknowledged { get; set; } = 100_000;

    [Description(
        "Requests a minute from one IP address, to the backend and for the tuning file; loopback has no limit."
    )]
    [Range(1, int.MaxValue)]
    public int RequestsPerMinute { get; set; } = 1_200;

    [Description("Registrations an hour from one IP address; loopback has no limit.")]
    [Range(1, int.MaxValue)]
    public int RegistrationsPerHour { get; set; } = 200;

    [Description("Friends of one player, with those whom he has asked; and as many who have asked him.")]
    public int Friendships { get; set; } = 200;

    /// <summary>
    /// Properties are kept small because a joining player gets those of the room and of all its players in one message.
    /// </summary>
    public RoomLimits Room { get; set; } = new() { PropertyBytes = 1_800 };
}
