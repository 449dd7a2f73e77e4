namespace Marchwyn.Rooms.Rules;

/// <summary>
/// The capacity of one room. Objects, calls and bytes are divided into shares, each several times what a match needs.
/// </summary>
public sealed class RoomLimits
{
    public int Players { get; set; } = 32;
    public int Objects { get; set; } = 2_000;
    public int BufferedCalls { get; set; } = 4_000;

    /// <summary>The size of the history for late joiners, creations and calls together.</summary>
    public int BufferedBytes { get; set; } = 1024 * 1024;

    /// <summary>
    /// What all players may send together, and so what the room sends to each: it fits through a line of 1 Mbit/s. A
    /// match needs a quarter of it.
    /// </summary>
    public int BytesPerSecond { get; set; } = 64 * 1024;

    /// <summary>The size of one property table: the room's or a player's.</summary>
    public int PropertyBytes { get; set; } = 8 * 1024;
}
