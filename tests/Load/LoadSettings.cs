namespace Marchwyn.Tests.Load;

/// <summary>What is played, and for how long.</summary>
internal sealed record LoadSettings(
    int Rooms,
    int PlayersPerRoom,
    int Seconds,
    int MatchSeconds,
    int Threads,
    int Port,
    string ServerOptions
)
{
    /// <summary>In every so manieth room the time is taken.</summary>
    public int WatchedRoom => 20;

    public int Players => Rooms * PlayersPerRoom;

    public static LoadSettings Read(string[] args)
    {
        string Value(string name, string missing)
        {
            int place = Array.IndexOf(args, $"--{name}");
            return place >= 0 && place + 1 < args.Length ? args[place + 1] : missing;
        }

        int Number(string name, int missing) => int.Parse(Value(name, missing.ToString()));
        return new(
            Number("rooms", 1000),
            Number("players", 8),
            Number("seconds", 60),
            Number("match", 120),
            Number("threads", 4),
            Number("port", 27190),
            Value("server", "")
        );
    }
}
