namespace Marchwyn.AI;

/// <summary>Something that is done at once, or can't be done.</summary>
public abstract class BotAction : TreeAction
{
    protected abstract bool Act();

    protected sealed override TreeResult Update() => Act() ? TreeResult.Success : TreeResult.Failure;
}

/// <summary>Something that the bot's army does; without one it fails.</summary>
public abstract class ArmyAction : BotAction
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected abstract bool Act(SwarmGroupController army);

    protected sealed override bool Act() => SwarmGroupController.Value.OrNull() is { } army && Act(army);
}

/// <summary>Something for which the bot has to see; without eyes it fails.</summary>
public abstract class VisionAction : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();

    protected abstract bool Act(AiVision eyes);

    protected sealed override bool Act() => AiVision.Value.OrNull() is { } eyes && Act(eyes);
}
