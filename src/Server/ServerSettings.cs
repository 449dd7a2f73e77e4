namespace Marchwyn.Server;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// What can be set: in appsettings.json under "Server", as <c>--port 27100</c>, or in the environment as <c>Server__Port</c>.
/// </summary>
public sealed class ServerSettings
{
    /// <summary>One number for both: TCP for the requests, UDP for the rooms.</summary>
    public int Port { get; set; } = Transport.DefaultPort;

    /// <summary>The IPv4 address to listen on; empty means all that the machine has, or only its loopback when embedded.</summary>
    public string Address { get; set; } = "";

    /// <summary>
    /// Sockets that share the UDP port, each with threads of its own; 0 chooses by the processor. Only with one of them a client keeps
    /// its place in a room when its address changes.
    /// </summary>
    public int Sockets { get; set; }

    /// <summary>Started by a game for the players of this machine; ends itself when the last of them has gone.</summary>
    public bool Embedded { get; set; }

    /// <summary>How long an embedded server waits for the next client.</summary>
    public double IdleSeconds { get; set; } = 60;

    /// <summary>The tuning file; empty means the one in the content folder.</summary>
    public string Tuning { get; set; } = "";

    /// <summary>Servers that name the same Redis share their players and rooms; empty means that this one is alone.</summary>
    public string Redis { get; set; } = "";

    /// <summary>The names of the regions, by their codes.</summary>
    public string[] Regions { get; set; } =
    ["eu", "us", "asia", "jp", "", "au", "usw", "sa", "cae", "kr", "in", "ru", "rue"];

    /// <summary>
    /// Code of the region that this server is: players meet here whatever region they asked for.
    /// -1 makes it serve all regions, each with a lobby of its own.
    /// </summary>
    public int Region { get; set; }

    public ServerLimits Limits { get; set; } = new();

    /// <summary>The port on which the servers of a cluster talk to each other; 0 takes any free one.</summary>
    public int ClusterPort { get; set; }
}
