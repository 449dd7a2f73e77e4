namespace Marchwyn.Tests.Load;

/// <summary>The size and duration of a load test.</summary>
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
    /// <summary>Latency is measured in one of this many rooms.</summary>
    public int MeasuredRoomInterval => 20;

    public int Players => Rooms * PlayersPerRoom;

    public static LoadSettings Read(string[] args)
    {
        string Value(string name, string fallback)
        {
            int index = Array.IndexOf(args, $"--{name}");
            return index >= 0 && index + 1 < args.Length ? args[index + 1] : fallback;
        }

        int Number(string name, int fallback) => int.Parse(Value(name, fallback.ToString()));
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
