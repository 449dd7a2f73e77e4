/*
 * Weighs the bot's whole army against an enemy swarm to tell whether to fear it or ignore it. An
 * active power fist outranks strength; without one the stronger side wins, and a tie isn't
 * dangerous. The overloads for a KnownEnemySwarm only unwrap its swarm, so null yields false.
 */
namespace Marchwyn.AI;

/// <summary>Who would win.</summary>
public sealed partial class AiVision
{
    private static bool DoEqualsIgnoreEachOther => Balancing.Instance.EqualStrongAiSwarmsIgnoreEachOther;

    /// <summary>Whether the bot would lose against it; unless only strength counts, it must be near, too.</summary>
    public bool IsEnemySwarmDangerous(SwarmController? enemySwarm, bool onlyStrength)
    {
        if (
            !enemySwarm.Exists()
            || !mySwarmGroupController.Exists()
            || enemySwarm.ParentGroup == mySwarmGroupController
            || enemySwarm.IsGoldenGoat
        )
            return false;
        int ownLevel = mySwarmGroupController.GetGroupStrength();
        bool haveI = mySwarmGroupController.CurrentPowerUpManager.HasPowerFistActive();
        // The enemy's whole group counts here, not just the one swarm, and the distance plays no
        // part. With fists on both sides only a stronger group is dangerous: 12 against 10 is, 10
        // against 10 isn't.
        if (enemySwarm.ParentGroup is { } otherArmy && otherArmy.CurrentPowerUpManager.HasPowerFistActive())
            return !haveI || otherArmy.GetGroupStrength() > ownLevel;
        // The bot's own fist makes an enemy without one harmless, however strong it is.
        if (haveI || ownLevel >= enemySwarm.GetSwarmStrength())
            return false;
        return onlyStrength || GetRealDistanceToEnemySwarm(enemySwarm, false) <= GetAlertDistance();
    }

    public bool IsEnemySwarmDangerous(KnownEnemySwarm? enemySwarm) => IsEnemySwarmDangerous(enemySwarm?.Swarm, false);

    public bool IsEqualStrong(SwarmController? enemySwarm) =>
        enemySwarm.Exists()
        && mySwarmGroupController.Exists()
        && enemySwarm.GetSwarmStrength() == mySwarmGroupController.GetGroupStrength();

    public bool IsEqualStrong(KnownEnemySwarm? enemySwarm) => IsEqualStrong(enemySwarm?.Swarm);

    /// <summary>Neither can take anything from the other, so they walk past each other.</summary>
    private bool IsIgnored(KnownEnemySwarm enemy) => DoEqualsIgnoreEachOther && IsEqualStrong(enemy);
}
