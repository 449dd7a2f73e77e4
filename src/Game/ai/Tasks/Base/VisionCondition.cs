namespace Marchwyn.AI;

/// <summary>A condition on the bot's perception; fails without it.</summary>
public abstract class VisionCondition : BotCondition
{
    public SharedAiVision AiVision { get; set; } = new();

    protected abstract bool IsMet(AiVision vision);

    protected sealed override bool IsMet() => AiVision.Value.OrNull() is { } vision && IsMet(vision);
}
