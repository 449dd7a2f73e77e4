namespace Marchwyn.AI;

/// <summary>Picks the closest free soldiers in sight, to take them along.</summary>
public sealed class ActionSetFreeSoldiersAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Act(SwarmGroupController army)
    {
        var place = army.GetGroupCenter();
        if (Mercenary.GetNearest(place) is not { } group || !army.AiVision.Exists()
            || Vector3.Distance(group.Object.Position, place) > army.AiVision.GetVisibilityRange())
            return false;
        MovementTargetPoint.Value = group.Object.Position;
        return true;
    }
}
