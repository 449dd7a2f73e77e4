namespace Marchwyn.AI;

// Actions that lead a bot to a shrine, or to what a live mission is about.

/// <summary>Targets the nearest shrine that the army could conquer.</summary>
public sealed class ActionSetShrineAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        if (BattlefieldInfo.Instance.GetClosestShrine(army) is not { } shrine)
            return false;
        ConquerObject.Value = shrine;
        MovementTargetPoint.Value = shrine.Object.Position;
        return true;
    }
}

/// <summary>Targets a random coin within sight.</summary>
public sealed class ActionSetCoinAsTarget : ArmyAction
{
    public SharedVector3 MovementTargetPoint { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        float sight = army.AiVision.OrNull()?.GetVisibilityRange() ?? 0;
        int seen = 0;
        foreach (var coin in BattlefieldInfo.Instance.Coins)
        {
            if (
                coin.Object.IsActive
                && Vector3.Distance(coin.Object.Position, army.GetGroupCenter()) < sight
                && RandomNumbers.Shared.Range(0, ++seen) == 0
            )
                MovementTargetPoint.Value = coin.Object.Position;
        }
        return seen > 0;
    }
}

/// <summary>Targets the golden goat wherever it is; players see it on an indicator.</summary>
public sealed class ActionSetGoldenGoatAsTarget : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        foreach (var other in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (other == army || !other.IsGoldenGoat || !other.IsAlive())
                continue;
            TargetSwarm.Value = other.GetSwarms()[0];
            return true;
        }
        return false;
    }
}

/// <summary>The nearest army of another level, in sight or not; armies of one level cannot hurt each other.</summary>
public sealed class ActionSetNearestOpponentAsTarget : ArmyAction
{
    public SharedSwarmController TargetSwarm { get; set; } = new();

    protected override bool Execute(SwarmGroupController army)
    {
        SwarmGroupController? nearest = null;
        float minDistance = float.PositiveInfinity;
        foreach (var other in SwarmsController.Instance.GetAllSwarmGroups())
        {
            if (!other.IsAlive() || other.GetGroupStrength() == army.GetGroupStrength())
                continue;
            float distance = Vector3.DistanceSquared(other.GetGroupCenter(), army.GetGroupCenter());
            if (distance < minDistance)
                (nearest, minDistance) = (other, distance);
        }
        TargetSwarm.Value = nearest?.GetSwarms()[0];
        return nearest is not null;
    }
}
