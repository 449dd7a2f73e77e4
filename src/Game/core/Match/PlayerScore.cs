namespace Marchwyn.Core;

/// <summary>One player's row of the scoreboard.</summary>
public sealed class PlayerScore
{
    public uint Score { get; set; }
    public uint Kills { get; set; }
    public uint Deaths { get; set; }

    /// <summary>One of <see cref="PlayerScoreStatus"/>.</summary>
    public byte Status { get; set; }
    public int SwarmGroupID { get; set; }

    [PublicAPI]
    public bool IsBot { get; set; }
}
