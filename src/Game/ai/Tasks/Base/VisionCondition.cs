namespace Marchwyn.AI;

/// <summary>A question about what the bot sees; without eyes it fails.</summary>
public abstract class VisionCondition : BotCondition
{
    public SharedAiVision AiVision { get; set; } = new();

    protected abstract bool Holds(AiVision eyes);

    protected sealed override bool Holds() => AiVision.Value.OrNull() is { } eyes && Holds(eyes);
}
