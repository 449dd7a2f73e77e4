namespace Marchwyn.AI;

/// <summary>Whether the object is available to the army now or soon.</summary>
public sealed class IsConqerObjectConqerable : ArmyCondition
{
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.Exists() && !BattlefieldInfo.IsConquerObjectOccupied(ConquerObject.Value, army);
}

/// <summary>Whether the remaining cool-down is too long to wait for.</summary>
public sealed class IsConqerObjectInCooldown : BotCondition
{
    public SharedConquerObject ConquerObject { get; set; } = new();

    /// <summary>Seconds.</summary>
    public float MaxCooldownTimeLeft { get; set; } = 10;

    protected override bool IsMet() => ConquerObject.Value.OrNull()?.GetTimeLeftInCooldown() > MaxCooldownTimeLeft;
}

public sealed class IsConqerObjectVisible : ArmyCondition
{
    public SharedConquerObject ConquerObject { get; set; } = new();

    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } vision
        && ConquerObject.Value.OrNull() is { } goal
        && Vector3.Distance(army.GetGroupCenter(), goal.Object.Position) <= vision.GetVisibilityRange();
}
