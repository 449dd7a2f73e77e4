namespace Marchwyn.SwarmLogic;

/// <summary>Everything outside the movement itself that a swarm's speed depends on.</summary>
internal readonly record struct SpeedConditions(
    int Level,
    bool IsAiming,
    int TreeCount,
    float ArmySpeedFactor,
    bool HasPowerStar
);
