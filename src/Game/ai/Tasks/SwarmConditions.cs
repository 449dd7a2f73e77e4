/*
 * Tests who faces whom, and whether a swarm is alive, visible, invincible or the same as another.
 * The swarms come from shared variables and go through AliveOrNull first, so an empty variable and
 * a dead swarm give the same answer. The facing tests leave the geometry to AiVision and differ in
 * who is the observer and in the angle. IsArmyInvincible takes no shared swarm and walks through
 * the army's own swarms instead.
 */
namespace Marchwyn.AI;

// Conditions on one swarm. They fail unless it is alive.

/// <summary>Whether the target heads for the army.</summary>
public sealed class IsEnemyFacingMe : ArmyCondition
{
    private const float FieldOfView = 45;

    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) =>
        TargetSwarm.AliveOrNull() is { } target && AiVision.IsEnemyFacingMe(army, target, FieldOfView);
}

/// <summary>
/// The same test as IsEnemyFacingMe, but with an angle that can be set per task and is narrower by
/// default, 30 instead of 45.
/// </summary>
public sealed class IsSwarmFacingMe : ArmyCondition
{
    public SharedSwarmController ObserverSwarm { get; set; } = new();
    public float FieldOfViewAngle { get; set; } = 30;

    protected override bool IsMet(SwarmGroupController army) =>
        ObserverSwarm.AliveOrNull() is { } observer && AiVision.IsEnemyFacingMe(army, observer, FieldOfViewAngle);
}

/// <summary>Whether the army heads for the target.</summary>
public sealed class IsFacingEnemy : ArmyCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public float FieldOfViewAngle { get; set; } = 30;

    /// <summary>
    /// The army is the observer here, so the arguments are in the reverse roles of IsEnemyFacingMe.
    /// </summary>
    protected override bool IsMet(SwarmGroupController army) =>
        TargetSwarm.AliveOrNull() is { } target && AiVision.IsFacingEnemy(army, target, FieldOfViewAngle);
}

public sealed class IsTargetAlive : BotCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool IsMet() => TargetSwarm.AliveOrNull() is not null;
}

public sealed class IsTargetVisible : VisionCondition
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool IsMet(AiVision vision) =>
        TargetSwarm.AliveOrNull() is { } target && vision.IsSwarmVisible(target);
}

public sealed class IsSwarmEqual : BotCondition
{
    public SharedSwarmController SwarmOne { get; set; } = new();
    public SharedSwarmController SwarmTwo { get; set; } = new();

    /// <summary>
    /// Compares ids, not references. Two empty variables are not equal, nor is a dead swarm equal
    /// to itself.
    /// </summary>
    protected override bool IsMet() =>
        SwarmOne.AliveOrNull() is { } one && SwarmTwo.AliveOrNull() is { } two && one.GetSwarmId() == two.GetSwarmId();
}

public sealed class IsSwarmInvincible : BotCondition
{
    public SharedSwarmController OtherSwarm { get; set; } = new();

    /// <summary>
    /// A failure can also mean that there is no living swarm, not just that it can be hurt.
    /// </summary>
    protected override bool IsMet() => OtherSwarm.AliveOrNull() is { } other && other.IsInvincible();
}

public sealed class IsArmyInvincible : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army)
    {
        // One invincible swarm is enough for the whole army; an army without swarms is not
        // invincible.
        foreach (var swarm in army.GetSwarms())
        {
            if (swarm.IsInvincible())
                return true;
        }
        return false;
    }
}
