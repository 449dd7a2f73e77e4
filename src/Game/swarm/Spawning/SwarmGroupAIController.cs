namespace Marchwyn.SwarmLogic;

/// <summary>Who a bot is.</summary>
public sealed partial class SwarmGroupAIController : Component
{
    public enum Behaviour
    {
        Aggressive,
        Average,
        Passive,
    }

    /// <summary>The bot's name.</summary>
    public string BotPlayer { get; set; } = "";

    /// <summary>It stands in for a player who is away.</summary>
    public bool IsOfflinePlayerControlledByAi { get; private set; }
    public Behaviour SwarmBehaviour { get; set; }

    public void ManualInit(SwarmGroupController army, bool isOfflinePlayer) => IsOfflinePlayerControlledByAi = isOfflinePlayer;
}
