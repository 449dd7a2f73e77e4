namespace Marchwyn.Core;

/// <summary>Rooms and rounds. All tuning times are seconds unless the name says otherwise.</summary>
public sealed partial class Balancing
{
    public byte MaxPlayersPerRoomCount { get; set; } = 8;

    /// <summary>The room size for new players.</summary>
    public byte TutorialMaxPlayersPerRoomCount { get; set; } = 4;

    /// <summary>Matchmaking requires matching room properties.</summary>
    public bool UseExpectedCustomRoomProperties { get; set; } = true;

    /// <summary>Rounds never end.</summary>
    public bool IsEndless { get; set; }
    public float EndlessPointToGold { get; set; } = 0.5f;
    public float EndlessPointToXp { get; set; } = 0.1f;

    /// <summary>Scoreboard points per unit of score.</summary>
    public float ScoreToPointsFactor { get; set; } = 0.1f;
    public int PointsNeededToWinRound { get; set; } = 2000;
    public int PointsPerKill { get; set; } = 100;

    /// <summary>Whether the round has a time limit.</summary>
    public bool UsePlayTime { get; set; }
    public uint RoundTimeInSeconds { get; set; } = 600;

    /// <summary>The age at which a room is closed to new players.</summary>
    public uint RoomCloseTimeInSeconds { get; set; } = 14400;
    public float PointsNeededTillRoundIsSetToPrivateFactor { get; set; } = 0.75f;

    /// <summary>The time until a friends' room starts automatically.</summary>
    public int WaitingTimeTillRoomCodeMatchStarts { get; set; } = 120;
    public int TimeInInvincibleStateAtRespawn { get; set; } = 10;
}
