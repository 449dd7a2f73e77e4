namespace Marchwyn.Server.Backend.Data;

/// <summary>One table of a league for one season. Times are Unix milliseconds.</summary>
internal sealed class LeagueGroup
{
    public int Id { get; set; }
    public int Stage { get; set; }
    public long Start { get; set; }
    public long End { get; set; }

    /// <summary>
    /// When a server first found that the group begins later than now. The clock of the server that founded it was ahead,
    /// and the season runs from this time on.
    /// </summary>
    public long? SeenAheadAt { get; set; }

    /// <summary>Decides the bots' names and scores.</summary>
    public int Seed { get; set; }

    /// <summary>The seats that players may still take; bots sit in them meanwhile.</summary>
    public int Bots { get; set; }
    public bool IsSettled { get; set; }
}
