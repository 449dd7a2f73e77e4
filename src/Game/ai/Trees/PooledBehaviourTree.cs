namespace Marchwyn.AI;

public sealed class PooledBehaviourTree
{
    public AiBehaviourTreeType Type { get; set; }
    public SceneObject BotAiGo { get; set; }
    public BehaviourTree BehaviorTree { get; set; }

    /// <summary>Whether a bot is using it.</summary>
    public bool IsUsed { get; set; }
}
