namespace Marchwyn.AI;

/// <summary>A condition on the bot's army; fails without one.</summary>
public abstract class ArmyCondition : BotCondition
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected abstract bool IsMet(SwarmGroupController army);

    protected sealed override bool IsMet() => SwarmGroupController.Value.OrNull() is { } army && IsMet(army);
}
