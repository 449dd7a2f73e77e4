namespace Marchwyn.AI;

/// <summary>Forgets a swarm.</summary>
public sealed class ActionNullTargetVar : BotAction
{
    public SharedSwarmController Target { get; set; } = new();

    protected override bool Act()
    {
        Target.Value = null;
        return true;
    }
}

/// <summary>Forgets a place.</summary>
public sealed class ActionNullTargetVector : BotAction
{
    public SharedVector3 TargetVector { get; set; } = new();

    protected override bool Act()
    {
        TargetVector.Value = Vector3.Zero;
        return true;
    }
}

public sealed class IsTargetVarSet : BotCondition
{
    public SharedSwarmController Target { get; set; } = new();

    protected override bool Holds() => Target.Value.Exists();
}
