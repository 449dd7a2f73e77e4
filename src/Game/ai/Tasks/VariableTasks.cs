/*
 * Resets the shared variables that hold a bot's target, and tests whether a target swarm is set.
 */
namespace Marchwyn.AI;

/// <summary>Clears a swarm variable.</summary>
public sealed class ActionNullTargetVar : BotAction
{
    public SharedSwarmController Target { get; set; } = new();

    protected override bool Execute()
    {
        Target.Value = null;
        return true;
    }
}

/// <summary>Clears a point variable.</summary>
public sealed class ActionNullTargetVector : BotAction
{
    public SharedVector3 TargetVector { get; set; } = new();

    protected override bool Execute()
    {
        // Zero is an ordinary point too, so a reader can't tell a cleared variable from a target
        // at the origin.
        TargetVector.Value = Vector3.Zero;
        return true;
    }
}

public sealed class IsTargetVarSet : BotCondition
{
    public SharedSwarmController Target { get; set; } = new();

    protected override bool IsMet() => Target.Value.Exists();
}
