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
        if (isAIEnabled && UnitCreator.Instance.Exists())
            UnitCreator.Instance.PrepareSwarmGroupForBotAi(this);
        SwitchEyes(isAIEnabled);
    }

    public void UpdateBotDifficulty()
    {
        var row = Array.Find(Balancing.Instance.BotDifficulties, row => row.Strength == AiStrength);
        if (row is not null && AiVision.Exists())
            AiVision.BotDifficulty = row.Clone();
    }

    public void UpdateBotDifficulty(AiStrength aiStrength)
    {
        AiStrength = aiStrength;
        UpdateBotDifficulty();
        UpdateGoPlayerName();
    }

    public void ReportObstacleCollision(SwarmController swarm, Obstacle obstacle)
    {
        if (!isPlayerGroup && Multiplayer.Client.IsMaster && AiVision.Exists())
            AiVision.OnObstacleCollision(swarm, obstacle);
    }

    public void HandleBorderCollision(Vector3 borderNormal) => OnBorderCollisionDetected?.Invoke(borderNormal);

    public void HandleRangeAttackZoneEntered() => OnEnteredRangeAttackZone?.Invoke();
}
