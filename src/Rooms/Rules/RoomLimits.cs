namespace Marchwyn.Rooms.Rules;

/// <summary>How much one room may hold. The defaults are several times what a match needs.</summary>
public sealed class RoomLimits
{
    public int Players { get; set; } = 32;
    public int Objects { get; set; } = 2_000;
    public int BufferedCalls { get; set; } = 4_000;

    /// <summary>All that is kept for late joiners, creations and calls together.</summary>
    public int BufferedBytes { get; set; } = 1024 * 1024;

    /// <summary>The properties of the room, and those of each player.</summary>
    public int PropertyBytes { get; set; } = 8 * 1024;
}
