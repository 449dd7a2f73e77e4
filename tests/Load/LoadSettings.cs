namespace Marchwyn.Tests.Load;

using System.CommandLine;

/// <summary>The size and duration of a load test.</summary>
internal sealed record LoadSettings(
    int Rooms,
    int PlayersPerRoom,
    int Seconds,
    int MatchSeconds,
    int Threads,
    int Port,
    string ServerOptions,
    int LeaguePlayers,
    bool UsesPostgres,
    int Strangers
)
{
    /// <summary>Latency is measured in one of this many rooms.</summary>
    public int MeasuredRoomInterval => 20;

    public int Players => Rooms * PlayersPerRoom;

    public static RootCommand CreateCommand(Func<LoadSettings, Task<int>> run)
    {
        var rooms = Number("--rooms", "Rooms that play at once", 1000);
        var players = Number("--players", "Players in each room", 8);
        var seconds = Number("--seconds", "How long to measure", 60);
        var match = Number("--match", "Seconds after which the players of a room move to a new one", 120);
        var threads = Number("--threads", "Threads for the clients that only generate load", 4);
        var port = Number("--port", "The server's port", 27190);
        var league = Number("--league", "Measure the backend in place of the rooms, with this many players", 0);
        var strangers = Number("--strangers", "Measure ten rooms while this many clients do their worst", 0);
        var postgres = new Option<bool>("--postgres") { Description = "Store accounts in a new PostgreSQL" };
        var server = new Option<string>("--server") { Description = "Options for the server, as one quoted text" };
        var command = new RootCommand("Starts a server and measures its latency and memory under load.")
        {
            Options = { rooms, players, seconds, match, threads, port, server, league, postgres, strangers },
        };
        command.SetAction(given =>
            run(
                new LoadSettings(
                    given.GetValue(rooms),
                    given.GetValue(players),
                    given.GetValue(seconds),
                    given.GetValue(match),
                    given.GetValue(threads),
                    given.GetValue(port),
                    given.GetValue(server) ?? "",
                    given.GetValue(league),
                    given.GetValue(postgres),
                    given.GetValue(strangers)
                )
            )
        );
        return command;
    }

    private static Option<int> Number(string name, string description, int defaultValue) =>
        new(name) { Description = description, DefaultValueFactory = _ => defaultValue };
}
