namespace Marchwyn.AI;

/// <summary>An action on the bot's army; fails without one.</summary>
public abstract class ArmyAction : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected abstract bool Execute(SwarmGroupController army);

    protected sealed override bool Execute() => SwarmGroupController.Value.OrNull() is { } army && Execute(army);
}
