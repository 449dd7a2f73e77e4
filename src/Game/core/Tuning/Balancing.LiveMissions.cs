/*
 * Holds the tuning values for live missions: the mission list, the pause between missions, special
 * cool-downs, and the skills and power-ups locked during a mission. The locks are rows keyed by
 * mission, so another mission gets its own row.
 */
namespace Marchwyn.Core;

public sealed partial class Balancing
{
    /// <summary>
    /// Starts empty, so the bundled file must bring an entry for each LiveMissionType, None
    /// included; ReadBundledFile throws at the first type without one.
    /// </summary>
    public List<LiveMissionData> LiveMissionData { get; set; } = [];
    public int LiveMissionDelayBetweenMissions { get; set; } = 40;

    /// <summary>The range attack's cool-down during the arrow festival.</summary>
    public float LiveMissionRangeAttackCoolDown { get; set; } = 5;

    /// <summary>The cool-down between two bombs.</summary>
    public float LiveMissionMineMarathonCoolDown { get; set; } = 5;

    /// <summary>The number of armies that the scanner shows.</summary>
    public int LiveMissionLastManStandingScannerGroupCount { get; set; } = 4;

    public List<LiveMissionSkillLock> LiveMissionSkillLocks { get; set; } =
    [
        new()
        {
            // RangeAttack is left out of the locks: TuningRows.SkillCardSets makes it the
            // essential card of this mission.
            Mission = LiveMissionType.ArrowFestival,
            LockedSkills =
            [
                ActiveSkillType.WildStrike,
                ActiveSkillType.LightningStrike,
                ActiveSkillType.ProtectiveShield,
                ActiveSkillType.PoisonCloud,
                ActiveSkillType.Teleporter,
                ActiveSkillType.TerrorGoat,
            ],
        },
    ];

    public List<LiveMissionPowerUpLock> LiveMissionPowerUpLocks { get; set; } =
    [
        new()
        {
            Mission = LiveMissionType.ArrowFestival,
            LockedPowerUps = [PowerUp.PowerUpType.BoidMagnet, PowerUp.PowerUpType.Bomb, PowerUp.PowerUpType.PowerStar],
        },
    ];
}
