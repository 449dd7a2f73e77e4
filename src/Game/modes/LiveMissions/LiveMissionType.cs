namespace Marchwyn.LiveMission;

/// <summary>Sent as a byte.</summary>
public enum LiveMissionType
{
    None,
    MineMarathon,
    LastManStanding,
    KillerKing,
    GoldRush,
    ArrowFestival,
    CampRace,
    GoldenGoat,
}
