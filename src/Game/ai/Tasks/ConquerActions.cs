namespace Marchwyn.AI;

// They choose what the bot conquers. It knows the island's camps, but no rune stones and no shrines.

/// <summary>Says what kind of thing the tasks that follow are about.</summary>
public sealed class ActionAssignConquerObjectType : BotAction
{
    public SharedConquerObjectType ConquerObjectType { get; set; } = new();
    public ConquerObjectType Type { get; set; }

    protected override bool Act()
    {
        ConquerObjectType.Value = Type;
        return true;
    }
}

/// <summary>Goes for the nearest one that the army can have; when there is none, the last choice stands.</summary>
public sealed class ActionSetConquerObjectAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedConquerObject ConquerObject { get; set; } = new();
    public SharedConquerObjectType Type { get; set; } = new() { Value = ConquerObjectType.RuneStone };

    protected override bool Act(SwarmGroupController army)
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

/// <summary>Goes for the nearest camp that the army can have; when there is none, it forgets the last one.</summary>
public sealed class ActionSetMercenaryCampAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool Act(SwarmGroupController army)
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

    protected override bool Act(SwarmGroupController army) => false;
}
