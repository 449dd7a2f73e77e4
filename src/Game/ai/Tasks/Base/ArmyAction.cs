namespace Marchwyn.AI;

/// <summary>Something that the bot's army does; without one it fails.</summary>
public abstract class ArmyAction : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected abstract bool Act(SwarmGroupController army);

    protected sealed override bool Act() => SwarmGroupController.Value.OrNull() is { } army && Act(army);
}
