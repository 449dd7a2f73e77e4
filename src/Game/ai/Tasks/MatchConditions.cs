namespace Marchwyn.AI;

/// <summary>Whether the match clock runs.</summary>
public sealed class IsGameRunning : TreeCondition
{
    protected override TreeResult Update() =>
        TimeController.Instance.Exists() && TimeController.Instance.IsGameRunning ? TreeResult.Success : TreeResult.Failure;
}

/// <summary>Whether the bot has a swarm on the island.</summary>
public sealed class IsBotAlive : TreeCondition
{
    public SharedSwarmGroupController SwarmGroupController { get; set; } = new();

    protected override TreeResult Update() =>
        SwarmGroupController.Value.Exists() && SwarmGroupController.Value.IsAlive() ? TreeResult.Success : TreeResult.Failure;
}
