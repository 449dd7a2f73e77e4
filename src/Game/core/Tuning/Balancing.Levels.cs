namespace Marchwyn.Core;

/// <summary>Player progression: levels, experience and unlocks.</summary>
public sealed partial class Balancing
{
    public bool ForceUpdate { get; set; }

    /// <summary>A label that the game does not read.</summary>
    public string BalancingVersion { get; set; } = "";

    public int MaxPlayerLevel { get; set; } = 50;

    /// <summary>The experience required for a level.</summary>
    public Curve PlayerLevelXpCurve { get; set; } =
        Curve.Smooth((1, 100), (2, 150), (5, 400), (10, 1000), (20, 3000), (35, 8000), (50, 20000));

    // experience per action with a skill card, multiplied by its stars
    public int XpForSkillUsageMultipliedWithStars { get; set; } = 10;
    public int XpForSkillRepairMultipliedWithStars { get; set; } = 50;
    public int XpForSkillUpgradeMultipliedWithStars { get; set; } = 100;
    public int XpForSkillSkipMultipliedWithStars { get; set; } = 10;

    // unlock levels
    public int HeroUnlockLevel { get; set; } = 3;

    /// <summary>Below this level a player plays alone against bots.</summary>
    public int MultiPlayerUnlockLevel { get; set; } = 4;

    /// <summary>Below this level rooms have the smaller player count.</summary>
    public int MaxPlayerRoomUnlockLevel { get; set; } = 6;
}
