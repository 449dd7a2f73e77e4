/*
 * Lets a bot's behaviour tree pick an enemy by asking its AiVision and writing the answer into a
 * shared variable, where later tasks can read it. Each action makes one query and returns whether
 * it found somebody. They differ in the query and in the variable they fill.
 */
namespace Marchwyn.AI;

// Actions that choose an enemy. They keep the last choice when there is none.

public sealed class ActionSetMostDangerousEnemy : VisionAction
{
    public SharedSwarmController AttackerSwarm { get; set; } = new();

    protected override bool Execute(AiVision vision)
    {
        if (vision.GetClosestMostDangerousEnemyInSight(false) is not { } enemy)
            return false;
        AttackerSwarm.Value = enemy.Swarm;
        return true;
    }
}

public sealed class ActionSetGiantAsTarget : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Execute(AiVision vision)
    {
        if (vision.GetVulnerableGiant() is not { } giant)
            return false;
        // The query yields the swarm itself, so there is no Swarm property to unwrap here.
        TargetSwarm.Value = giant;
        return true;
    }
}

/// <summary>Targets the nearest beatable enemy; a golden goat takes priority.</summary>
public sealed class ActionSetWeakestEnemyAsTarget : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Execute(AiVision vision)
    {
        if (vision.GetClosestWeakEnemyInSight() is not { } enemy)
            return false;
        TargetSwarm.Value = enemy.Swarm;
        return true;
    }
}

public sealed class ActionTargetCloseDangerousPlayer : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(AiVision vision)
    {
        if (vision.GetClosestMostDangerousEnemyInSight(true) is not { } enemy)
            return false;
        TargetSwarm.Value = enemy.Swarm;
        // This is the enemy's position at the moment of the choice. The point doesn't follow the
        // swarm until the action runs again.
        MovementTargetPoint.Value = enemy.Swarm.GetSwarmPosition();
        return true;
    }
}

public sealed class ActionGetBestFacingEnemyInRange : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public AiVisualDistance Distance { get; set; } = AiVisualDistance.Danger;
    public float Factor { get; set; } = 1;
    public bool TargetEqualStrongEnemies { get; set; }

    protected override bool Execute(AiVision vision)
    {
        // Factor scales the distance of the chosen level: 1.5 searches half as far again as
        // Danger, 0 leaves a range of 0.
        float range = vision.GetAiVisualDistance(Distance) * Factor;
        if (vision.GetBestFacingEnemySwarmInSign(range, TargetEqualStrongEnemies) is not { } enemy)
            return false;
        TargetSwarm.Value = enemy.Swarm;
        return true;
    }
}
