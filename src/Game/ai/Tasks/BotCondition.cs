namespace Marchwyn.AI;

/// <summary>A question that is answered at once.</summary>
public abstract class BotCondition : TreeCondition
{
    protected abstract bool Holds();

    protected sealed override TreeResult Update() => Holds() ? TreeResult.Success : TreeResult.Failure;
}

/// <summary>A question about the bot's army; without one it fails.</summary>
public abstract class ArmyCondition : BotCondition
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected abstract bool Holds(SwarmGroupController army);

    protected sealed override bool Holds() => SwarmGroupController.Value.OrNull() is { } army && Holds(army);
}

/// <summary>A question about what the bot sees; without eyes it fails.</summary>
public abstract class VisionCondition : BotCondition
{
    public SharedAiVision AiVision { get; set; } = new();

    protected abstract bool Holds(AiVision eyes);

    protected sealed override bool Holds() => AiVision.Value.OrNull() is { } eyes && Holds(eyes);
}
