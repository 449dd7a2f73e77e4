namespace Marchwyn.AI;

// Each chooses an enemy; when there is none, the last choice stands.

public sealed class ActionSetMostDangerousEnemy : VisionAction
{
    public SharedSwarmController AttackerSwarm { get; set; } = new();

    protected override bool Act(AiVision eyes)
    {
        if (eyes.GetClosestMostDangerousEnemyInSight(false) is not { } enemy)
            return false;
        AttackerSwarm.Value = enemy.Swarm;
        return true;
    }
}

/// <summary>The nearest who could be beaten; a golden goat first.</summary>
public sealed class ActionSetWeakestEnemyAsTarget : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Act(AiVision eyes)
    {
        if (eyes.GetClosestWeakEnemyInSight() is not { } enemy)
            return false;
        TargetSwarm.Value = enemy.Swarm;
        return true;
    }
}

public sealed class ActionTargetCloseDangerousPlayer : VisionAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Act(AiVision eyes)
    {
        if (eyes.GetClosestMostDangerousEnemyInSight(true) is not { } enemy)
            return false;
        TargetSwarm.Value = enemy.Swarm;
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

    protected override bool Act(AiVision eyes)
    {
        float reach = eyes.GetAiVisualDistance(Distance) * Factor;
        if (eyes.GetBestFacingEnemySwarmInSign(reach, TargetEqualStrongEnemies) is not { } enemy)
            return false;
        TargetSwarm.Value = enemy.Swarm;
        return true;
    }
}
