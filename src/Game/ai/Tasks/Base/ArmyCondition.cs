namespace Marchwyn.AI;

/// <summary>A question about the bot's army; without one it fails.</summary>
public abstract class ArmyCondition : BotCondition
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected abstract bool Holds(SwarmGroupController army);

    protected sealed override bool Holds() => SwarmGroupController.Value.OrNull() is { } army && Holds(army);
}
