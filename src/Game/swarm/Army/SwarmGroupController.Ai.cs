/*
 * Connects the army to its bot: references to the behaviour tree and AiVision are stored here,
 * SetAI switches the bot on or off, and game events are passed on to the main behaviour tree. The
 * reporting methods drop an event when AiVision or its tree doesn't exist, so they can be called
 * for an army without a bot.
 */
namespace Marchwyn.SwarmLogic;

// The army's bot AI, and the events that it receives.
public sealed partial class SwarmGroupController
{
    private SwarmGroupAIController? swarmGroupAiController;
    private PooledBehaviourTree? pooledAiBehaviourTree;
    private SceneObject? botAi;

    /// <summary>The bot's perception; disabled while a player controls the army.</summary>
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
        // The preparation is needed only for switching on, and has to come before SetAiEnabled.
        if (isAIEnabled)
            UnitCreator.Instance.PrepareSwarmGroupForBotAi(this);
        SetAiEnabled(isAIEnabled);
    }

    public void UpdateBotDifficulty()
    {
        var row = AiVision.GetBotDifficulty(AiStrength);
        // The bot gets its own copy, so changes to its difficulty leave the row as it is.
        if (row is not null && AiVision.Exists())
            AiVision.BotDifficulty = row.Clone();
    }

    public void UpdateBotDifficulty(AiStrength aiStrength)
    {
        // Set first, because the overload without a parameter looks the row up by this property.
        AiStrength = aiStrength;
        UpdateBotDifficulty();
        UpdateGoPlayerName();
    }

    public void ReportObstacleCollision(SwarmController swarm, Obstacle obstacle)
    {
        // Only the master passes the collision on, and only for a bot's army.
        if (!isPlayerGroup && Multiplayer.Client.IsMaster && AiVision.Exists())
            AiVision.OnObstacleCollision(swarm, obstacle);
    }

    public void HandleBorderCollision(Vector3 borderNormal) => OnBorderCollisionDetected?.Invoke(borderNormal);

    public void HandleRangeAttackZoneEntered() => OnEnteredRangeAttackZone?.Invoke();

    /// <summary>The change of a soldier count, in percent.</summary>
    public static int CalcBoidCountDiff(int oldCount, int newCount) =>
        oldCount > 0 ? newCount * 100 / oldCount - 100 : newCount;

    public void ReportSwarmFightResult(SwarmController swarm, int oldCount, int newCount)
    {
        // A fall from 40 to 30 gives 3000 / 40 - 100 = -25. An unchanged count gives 0, which goes
        // out as OnWonSwarmFight.
        int change = CalcBoidCountDiff(oldCount, newCount);
        AiVision
            .OrNull()
            ?.MainAiBehaviorTree.OrNull()
            ?.SendEvent(change < 0 ? "OnLostSwarmFight" : "OnWonSwarmFight", change);
    }

    private void HandleOnArmyCollision(SwarmController swarm1, SwarmController swarm2, Vector3 contactPoint)
    {
        // The event is sent only when exactly one of the two swarms belongs to this army, and it
        // carries the other one.
        bool isFirstOwn = swarm1.GetGroupId() == groupID;
        if (isFirstOwn != (swarm2.GetGroupId() == groupID))
            AiVision.OrNull()?.MainAiBehaviorTree.OrNull()?.SendEvent("OnSwarmCollision", isFirstOwn ? swarm2 : swarm1);
    }
}
