namespace Marchwyn.AI;

// Actions that choose a conquest target. They find only camps; shrines have a task of their own.

/// <summary>Sets the kind of object for the tasks that follow.</summary>
public sealed class ActionAssignConquerObjectType : BotAction
{
    public SharedConquerObjectType ConquerObjectType { get; set; } = new();
    public ConquerObjectType Type { get; set; }

    protected override bool Execute()
    {
        ConquerObjectType.Value = Type;
        return true;
    }
}

/// <summary>Targets the nearest available object; keeps the last target when there is none.</summary>
public sealed class ActionSetConquerObjectAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedConquerObject ConquerObject { get; set; } = new();
    public SharedConquerObjectType Type { get; set; } = ConquerObjectType.RuneStone;

    protected override bool Execute(SwarmGroupController army)
    {
        switch (Type.Value)
        {
            case ConquerObjectType.MercenaryCamp:
                if (BattlefieldInfo.Instance.GetClosestMercenaryCamp(army.GetGroupCenter(), army) is not { } camp)
                    return false;
                MovementTargetPoint.Value = camp.Object.Position;
                ConquerObject.Value = camp;
                return true;
            case ConquerObjectType.RuneStone or ConquerObjectType.PowerUp:
                return false;
            case ConquerObjectType.Unknown:
                DebugController.LogWarning("Type of ConquerObject not set!");
                return false;
            default:
                DebugController.LogWarning(
                    $"Unable to Set ConquerObject of Type '{Type.Value}' as target, procedure not defined!"
                );
                return false;
        }
    }
}

/// <summary>Targets the nearest available camp; clears the target when there is none.</summary>
public sealed class ActionSetMercenaryCampAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        var camp = BattlefieldInfo.Instance.GetClosestMercenaryCamp(army.GetGroupCenter(), army);
        ConquerObject.Value = camp;
        if (camp is null)
            return false;
        MovementTargetPoint.Value = camp.Object.Position;
        return true;
    }
}

public sealed class ActionSetRuneStoneAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool Execute(SwarmGroupController army) => false;
}
