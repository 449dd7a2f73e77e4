namespace Marchwyn.AI;

/// <summary>Whether someone stronger is near; who it is, is noted.</summary>
public sealed class IsCriticallyEndangered : ArmyCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController AttackerSwarm { get; set; } = new();

    protected override bool Holds(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull() is not { } eyes)
            return false;
        AttackerSwarm.Value = eyes.GetClosestThreateningEnemy();
        return AttackerSwarm.Value is not null;
    }
}

public sealed class IsDangerousEnemyClose : VisionCondition
{
    public AiVisualDistance VisualDistance { get; set; } = AiVisualDistance.Alert;

    protected override bool Holds(AiVision eyes) =>
        eyes.GetClosestMostDangerousEnemyInSight(false) is { } enemy
        && eyes.GetRealDistanceToEnemySwarm(enemy) <= eyes.GetAiVisualDistance(VisualDistance);
}

/// <summary>Whether even the army's weakest swarm is stronger than all that it knows of.</summary>
public sealed class IsBiggerEnemyAround : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull()?.GetBiggestKnownEnemySwarm() is { } enemy
        && army.GetWeakestSwarmStrength() > enemy.Swarm.GetSwarmStrength();
}

public sealed class IsWeakEnemyVisible : VisionCondition
{
    protected override bool Holds(AiVision eyes) => eyes.IsAnWeakEnemyVisible();
}

public sealed class IsEnemyInSight : VisionCondition
{
    protected override bool Holds(AiVision eyes) => eyes.GetNumberOfVisibleEnemies() > 0;
}

public sealed class IsWeak : ArmyCondition
{
    private const int Strong = 2;

    protected override bool Holds(SwarmGroupController army) => army.GetGroupStrength() < Strong;
}

/// <summary>Whether there is nothing to fear from the other one now; nor is there from nobody.</summary>
public sealed class IsStongerThen : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        OtherSwarm.Living() is not { } other || army.AiVision.OrNull()?.IsEnemySwarmDangerous(other, false) != true;
}

public sealed class IsEqualStrong : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        OtherSwarm.Living() is not { } other || other.GetSwarmStrength() == army.GetGroupStrength();
}

public sealed class IsAnySwarmBiggerThan : ArmyCondition
{
    public float Value { get; set; }

    protected override bool Holds(SwarmGroupController army) => army.GetStrongestSwarmStrength() > Value;
}

public sealed class IsArmyStrengthAboveValue : ArmyCondition
{
    public int Value { get; set; } = 2;

    protected override bool Holds(SwarmGroupController army) => army.GetGroupStrength() > Value;
}
