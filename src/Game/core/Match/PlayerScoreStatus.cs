namespace Marchwyn.Core;

/// <summary>The values of <see cref="PlayerScore.Status"/>.</summary>
public static class PlayerScoreStatus
{
    public const byte Playing = 0;

    /// <summary>The player has gone on to a new room.</summary>
    public const byte Continued = 1;

    public const byte Left = 2;

    /// <summary>The scoreboard shows no row for the player. The highest status.</summary>
    public const byte Hidden = 3;
}
