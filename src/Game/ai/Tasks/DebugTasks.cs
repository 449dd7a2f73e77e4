namespace Marchwyn.AI;

// Only an editor would show debug lines, so nothing is drawn.

public sealed class ActionSetDebugColor : BotAction
{
    public SharedColor DebugColor { get; set; } = new();
    public Color ColorToSet { get; set; }

    protected override bool Execute()
    {
        DebugColor.Value = ColorToSet;
        return true;
    }
}

public sealed class ActionDrawDebugLineToEnemy : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();
    public SharedColor DebugColor { get; set; } = new() { Value = Color.Red };
    public float Scale { get; set; } = 1;

    protected override bool Execute(SwarmGroupController army) => TargetSwarm.Value.Exists();
}

public sealed class ActionDrawDebugLineToPoint : ArmyAction
{
    public SharedVector3 TargetPoint { get; set; } = new();
    public SharedColor DebugColor { get; set; } = new() { Value = new Color(1, 1, 0) };
    public float Scale { get; set; } = 1;

    protected override bool Execute(SwarmGroupController army) => true;
}
