namespace Marchwyn.AI;

// Questions about one swarm: without it, or when it has left the island, they fail.

/// <summary>Whether the target comes this way.</summary>
public sealed class IsEnemyFacingMe : ArmyCondition
{
    private const float FieldOfView = 45;

    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        TargetSwarm.Living() is { } target && AiVision.IsEnemyFacingMe(army, target, FieldOfView);
}

public sealed class IsSwarmFacingMe : ArmyCondition
{
    public SharedSwarmController ObserverSwarm { get; set; } = new();
    public float FieldOfViewAngle { get; set; } = 30;

    protected override bool Holds(SwarmGroupController army) =>
        ObserverSwarm.Living() is { } observer && AiVision.IsEnemyFacingMe(army, observer, FieldOfViewAngle);
}

/// <summary>Whether the army heads for the target.</summary>
public sealed class IsFacingEnemy : ArmyCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public float FieldOfViewAngle { get; set; } = 30;

    protected override bool Holds(SwarmGroupController army) =>
        TargetSwarm.Living() is { } target && AiVision.IsFacingEnemy(army, target, FieldOfViewAngle);
}

public sealed class IsTargetAlive : BotCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Holds() => TargetSwarm.Living() is not null;
}

public sealed class IsTargetVisible : VisionCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Holds(AiVision eyes) => TargetSwarm.Living() is { } target && eyes.IsSwarmVisible(target);
}

public sealed class IsSwarmEqual : BotCondition
{
    public SharedSwarmController SwarmOne { get; set; } = new();
    public SharedSwarmController SwarmTwo { get; set; } = new();

    protected override bool Holds() =>
        SwarmOne.Living() is { } one && SwarmTwo.Living() is { } two && one.GetSwarmId() == two.GetSwarmId();
}

public sealed class IsSwarmInvincible : BotCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    protected override bool Holds() => OtherSwarm.Living() is { } other && other.IsInvincible();
}

public sealed class IsArmyInvincible : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army)
    {
        foreach (var swarm in army.GetSwarms())
        {
            if (swarm.IsInvincible())
                return true;
        }
        return false;
    }
}
