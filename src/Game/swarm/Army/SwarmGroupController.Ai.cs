namespace Marchwyn.SwarmLogic;

public sealed partial class SwarmGroupController
{
    private SwarmGroupAIController? swarmGroupAiController;
    private PooledBehaviourTree? pooledAiBehaviourTree;
    private SceneObject? botAi;

    /// <summary>A bot's eyes; off while a player leads the army.</summary>
    public AiVision? AiVision { get; set; }

    public void SetBotAiReferences(SceneObject behaviourTree, SwarmGroupAIController aiController)
    {
        botAi = behaviourTree;
        swarmGroupAiController = aiController;
    }

    public void SetBotAiReferences(PooledBehaviourTree pooledTree, SwarmGroupAIController aiController)
    {
        pooledAiBehaviourTree = pooledTree;
        SetBotAiReferences(pooledTree.BotAiGo, aiController);
    }

    public bool IsSetUpForAi() => AiVision.Exists() && swarmGroupAiController.Exists() && botAi.Exists();

    public void SetAI(bool isAIEnabled)
    {
    }

    public void UpdateBotDifficulty()
    {
    }

    public void UpdateBotDifficulty(AiStrength aiStrength)
    {
    }

    public void ReportObstacleCollision(SwarmController swarm, Obstacle obstacle)
    {
    }
}
