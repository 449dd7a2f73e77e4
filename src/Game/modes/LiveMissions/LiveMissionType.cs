namespace Marchwyn.LiveMission;

/// <summary>Each but None is the name of a class, such as <see cref="LiveMissionGoldRush"/>.</summary>
public enum LiveMissionType : byte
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
