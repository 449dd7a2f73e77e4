/*
 * Yes-or-no questions about threats and strength, with which a bot's behaviour tree chooses its
 * branch. They get their answer from the bot's AiVision or from the strength of its army and
 * swarms. What a missing vision or swarm means differs from one condition to the next, so check
 * that case before reusing or negating one. IsCriticallyEndangered also writes a shared variable.
 */
namespace Marchwyn.AI;

/// <summary>Whether a stronger enemy is near; stores it as the attacker.</summary>
public sealed class IsCriticallyEndangered : ArmyCondition
{
    public SharedAiVision AiVision { get; set; } = new();
    public SharedSwarmController AttackerSwarm { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army)
    {
        if (AiVision.Value.OrNull() is not { } vision)
            return false;
        // Written even when nobody threatens, so an old attacker is cleared to null. Without a
        // vision the method has already returned and the old attacker stays.
        AttackerSwarm.Value = vision.GetClosestThreateningEnemy();
        return AttackerSwarm.Value is not null;
    }
}

public sealed class IsDangerousEnemyClose : VisionCondition
{
    public AiVisualDistance VisualDistance { get; set; } = AiVisualDistance.Alert;

    /// <summary>
    /// Both distances come from the same vision, and an enemy exactly at the limit counts as close.
    /// With no dangerous enemy in sight it is false.
    /// </summary>
    protected override bool IsMet(AiVision vision) =>
        vision.GetClosestMostDangerousEnemyInSight(false) is { } enemy
        && vision.GetRealDistanceToEnemySwarm(enemy) <= vision.GetAiVisualDistance(VisualDistance);
}

/// <summary>Whether even the army's weakest swarm is stronger than every known enemy.</summary>
public sealed class IsBiggerEnemyAround : ArmyCondition
{
    /// <summary>
    /// A weakest swarm of 3 against a biggest known enemy of 2 gives true, 3 against 3 gives false.
    /// Without a vision or a known enemy it is false.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull()?.GetBiggestKnownEnemySwarm() is { } enemy
        && army.GetWeakestSwarmStrength() > enemy.Swarm.GetSwarmStrength();
}

public sealed class IsGiantNear : VisionCondition
{
    protected override bool IsMet(AiVision vision) => vision.IsGiantNear();
}

public sealed class IsWeakEnemyVisible : VisionCondition
{
    protected override bool IsMet(AiVision vision) => vision.IsAnWeakEnemyVisible();
}

public sealed class IsEnemyInSight : VisionCondition
{
    protected override bool IsMet(AiVision vision) => vision.GetNumberOfVisibleEnemies() > 0;
}

public sealed class IsWeak : ArmyCondition
{
    private const int MinStrongLevel = 2;

    protected override bool IsMet(SwarmGroupController army) => army.GetGroupStrength() < MinStrongLevel;
}

/// <summary>Whether the other swarm is no threat now; true when there is none.</summary>
public sealed class IsStongerThen : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    /// <summary>
    /// Comparing with != true makes a missing vision count as no danger too.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        OtherSwarm.AliveOrNull() is not { } other
        || army.AiVision.OrNull()?.IsEnemySwarmDangerous(other, false) != true;
}

public sealed class IsEqualStrong : ArmyCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    /// <summary>
    /// A missing or dead swarm counts as equal, so true doesn't prove that there is an opponent.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        OtherSwarm.AliveOrNull() is not { } other || other.GetSwarmStrength() == army.GetGroupStrength();
}

public sealed class IsAnySwarmBiggerThan : ArmyCondition
{
    public float Value { get; set; }

    protected override bool IsMet(SwarmGroupController army) => army.GetStrongestSwarmStrength() > Value;
}

public sealed class IsArmyStrengthAboveValue : ArmyCondition
{
    public int Value { get; set; } = 2;

    /// <summary>
    /// The limit itself is excluded: with the default of 2, an army of strength 2 is neither above
    /// it nor weak by IsWeak.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) => army.GetGroupStrength() > Value;
}
