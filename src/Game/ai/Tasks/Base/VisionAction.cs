namespace Marchwyn.AI;

/// <summary>Something for which the bot has to see; without eyes it fails.</summary>
public abstract class VisionAction : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();

    protected abstract bool Act(AiVision eyes);

    protected sealed override bool Act() => AiVision.Value.OrNull() is { } eyes && Act(eyes);
}
