namespace Marchwyn.AI;

/// <summary>Whether the army could have it now, or soon.</summary>
public sealed class IsConqerObjectConqerable : ArmyCondition
{
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.Exists() && !BattlefieldInfo.IsConquerObjectOccupied(ConquerObject.Value, army);
}

/// <summary>Whether it rests for longer than is worth waiting.</summary>
public sealed class IsConqerObjectInCooldown : BotCondition
{
    public SharedConquerObject ConquerObject { get; set; } = new();

    /// <summary>Seconds.</summary>
    public float MaxCooldownTimeLeft { get; set; } = 10;

    protected override bool Holds() => ConquerObject.Value.OrNull()?.GetTimeLeftInCooldown() > MaxCooldownTimeLeft;
}

public sealed class IsConqerObjectVisible : ArmyCondition
{
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } eyes
        && ConquerObject.Value.OrNull() is { } goal
        && Vector3.Distance(army.GetGroupCenter(), goal.Object.Position) <= eyes.GetVisibilityRange();
}
