/*
 * Holds the values that configure one server, each with the default that applies when no source
 * sets it. The command line reflects over a fresh instance: property names become option names,
 * descriptions become help text, and values supply types and the defaults that help prints.
 * Renaming a property therefore renames its option and key. No property may default to null, since
 * the type of its value decides the kind of option.
 */
namespace Marchwyn.Server;

using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// The server's settings: from the host's file under "Server", the environment (<c>Server__Port</c>) or the command line
/// (<c>--port 27100</c>). <c>--help</c> prints the descriptions.
/// </summary>
public sealed class ServerSettings
{
    [Description("A JSON file with settings, such as {\"Server\": {\"Port\": 27100}}.")]
    public string Settings { get; set; } = "";

    [Description("The TCP port for HTTP and the UDP port for the rooms.")]
    [Range(1, 65_535)]
    public int Port { get; set; } = Transport.DefaultPort;

    [Description("The IPv4 address to listen on. Default: all addresses, or only loopback when embedded.")]
    public string Address { get; set; } = "";

    [Description(
        "Sockets that share the UDP port, each with its own threads; 0 chooses by processor count. "
            + "A client keeps its seat across an address change only when this is 1."
    )]
    [Range(0, 64)]
    public int Sockets { get; set; }

    /// <summary>
    /// Also limits accepted host names to this machine's, logs only warnings by default, and makes
    /// a taken port a quiet exit instead of an error, since another embedded server already has it.
    /// </summary>
    [Description("Serve the games on this machine, and stop when the last of them has gone.")]
    public bool Embedded { get; set; }

    /// <summary>
    /// The message for a port in use says that a game's server ends after a minute, so it relies on
    /// this default.
    /// </summary>
    [Description("How long an embedded server waits for the next client.")]
    public double IdleSeconds { get; set; } = 60;

    [Description("The games that an embedded server is for, by an id of their own. Others start another server.")]
    public string Games { get; set; } = "";

    [Description("The path of the tuning file. Default: the one in the content folder.")]
    public string Tuning { get; set; } = "";

    [Description("Servers that name the same Redis (HOST:PORT) form a cluster and share players and rooms.")]
    public string Redis { get; set; } = "";

    [Description("The backend's SQLite file. Default: backend.db beside the players' folders.")]
    public string Database { get; set; } = "";

    [Description("A PostgreSQL connection for the backend, in place of the file. A cluster needs one.")]
    public string Postgres { get; set; } = "";

    [Description("The seats of a league's group, 5 to 40; bots fill the empty ones.")]
    [Range(5, 40)]
    public int LeagueSeats { get; set; } = 10;

    /// <summary>
    /// The minimum of 0.0005 hours is 1.8 seconds.
    /// </summary>
    [Description("How long a league's season lasts.")]
    [Range(0.0005, 10_000)]
    public double LeagueHours { get; set; } = 24;

    /// <summary>Region names, indexed by region code.</summary>
    public string[] Regions { get; set; } =
    ["eu", "us", "asia", "jp", "", "au", "usw", "sa", "cae", "kr", "in", "ru", "rue"];

    /// <summary>
    /// An index into Regions: 0 is "eu", 5 is "au".
    /// </summary>
    [Description(
        "This server's region code: players meet here whichever region they asked for. "
            + "-1 serves all regions, each with its own lobby."
    )]
    public int Region { get; set; }

    /// <summary>
    /// Being an object, it yields nested options, such as --limits:rooms.
    /// </summary>
    public ServerLimits Limits { get; set; } = new();

    [Description("The port on which the servers of a cluster talk to each other; 0 takes any free one.")]
    [Range(0, 65_535)]
    public int ClusterPort { get; set; }

    [Description(
        "A PEM file: the key and certificate that prove this server to the others, then the certificates of those that "
            + "it trusts. Without it, only servers on this machine form a cluster."
    )]
    public string ClusterCertificate { get; set; } = "";

    [Description("The IPv4 address at which the other servers reach this one. Default: --address, or the machine's.")]
    public string ClusterAddress { get; set; } = "";

    /// <summary>
    /// The 1.0 selects the range check for doubles; with 1, the value would be rounded to an
    /// integer first, and 0.6 would pass.
    /// </summary>
    [Description("After how many seconds without a sign of life a new server no longer waits for another one.")]
    [Range(1.0, 3_600)]
    public double SilenceSeconds { get; set; } = 6;
}
