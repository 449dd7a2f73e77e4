namespace Marchwyn.Rooms.Client;

using Marchwyn.Rooms.Protocol;

/// <summary>
/// A region of the rooms service. Without its own host it is served by <see cref="RoomsSettings.Host"/>.
/// </summary>
public sealed record Region(int Code, string Name, string Host = "", int Port = Transport.DefaultPort)
{
    /// <summary>The code that selects the nearest region.</summary>
    public const int Best = 4;

    public static List<Region> Defaults() =>
        [
            new(0, "eu"),
            new(1, "us"),
            new(2, "asia"),
            new(3, "jp"),
            new(5, "au"),
            new(6, "usw"),
            new(7, "sa"),
            new(8, "cae"),
            new(9, "kr"),
            new(10, "in"),
            new(11, "ru"),
            new(12, "rue"),
        ];
}
