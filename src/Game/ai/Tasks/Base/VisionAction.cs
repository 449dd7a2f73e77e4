namespace Marchwyn.AI;

/// <summary>An action that needs the bot's perception; fails without it.</summary>
public abstract class VisionAction : BotAction
{
    public SharedAiVision AiVision { get; set; } = new();

    protected abstract bool Execute(AiVision vision);

    protected sealed override bool Execute() => AiVision.Value.OrNull() is { } vision && Execute(vision);
}
