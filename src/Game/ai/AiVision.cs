/*
 * Holds a bot's state and switches its behaviour tree on and off. EnableAi and DisableAi keep
 * Status in step with the tree, while a change of AiState refreshes the name labels of the bot's
 * swarms. The facing tests are static and need no bot.
 */
namespace Marchwyn.AI;

/// <summary>What a bot sees, and what it is about to do.</summary>
public sealed partial class AiVision : Component
{
    private AiStates aiState = AiStates.Idle;

    public AiStatus Status { get; private set; } = AiStatus.Off;

    /// <summary>None until the army is a bot's.</summary>
    public BotDifficulty? BotDifficulty { get; set; }

    /// <summary>By their swarms' ids.</summary>
    public Dictionary<int, KnownEnemySwarm> KnownEnemySwarms { get; } = [];

    public BehaviourTree? MainAiBehaviorTree { get; set; }

    public AiStates AiState
    {
        get => aiState;
        set
        {
            // Setting the same state again must not refresh every label.
            if (aiState == value)
                return;
            aiState = value;
            // The new state is already stored here; without an army, or with a player's, only the
            // labels are skipped.
            if (Get<SwarmGroupController>() is not { } army || army.IsPlayerGroup())
                return;
            foreach (var swarm in army.GetSwarms())
                swarm.UpdateBotNameLabel();
        }
    }

    public void EnableAi()
    {
        if (Status == AiStatus.On)
            return;
        // Status stays Off on this path, so a later call can succeed once there is a tree.
        if (!MainAiBehaviorTree.Exists())
        {
            DebugController.LogWarning("Unable to enable Ai, there is no behaviour tree");
            return;
        }
        MainAiBehaviorTree.EnableTree();
        Status = AiStatus.On;
    }

    public void DisableAi()
    {
        if (Status == AiStatus.Off)
            return;
        // The tree may already be gone; the status still becomes Off, so that EnableAi works
        // again.
        if (MainAiBehaviorTree.Exists())
            MainAiBehaviorTree.DisableTree();
        Status = AiStatus.Off;
    }

    public float GetAlertDistance() => 0;

    public float GetVisibilityRange() => 0;

    /// <summary>
    /// The same test with the roles swapped: the enemy's heading is measured against the way to my
    /// swarm.
    /// </summary>
    public static bool IsEnemyFacingMe(SwarmController mySwarmController, SwarmController enemySwarm, float fov) =>
        IsFacingEnemy(enemySwarm, mySwarmController, fov);

    /// <summary>
    /// The angle is measured to either side of the heading, so a fov of 45 covers 90 degrees in
    /// all.
    /// </summary>
    public static bool IsFacingEnemy(SwarmController mySwarmController, SwarmController enemySwarm, float fov)
    {
        var way = enemySwarm.GetSwarmPosition() - mySwarmController.GetSwarmPosition();
        var heading = mySwarmController.GetSwarmDirection();
        float lengths = way.Length() * heading.Length();
        // A way of (3, 0, 0) with a heading of (0, 0, 1) has a dot product of 0, hence 90 degrees.
        // The clamp keeps rounding from pushing the value past 1, where Acos gives NaN. Swarms on
        // the same spot, or without a heading, get an angle of 0.
        float angle = lengths > 0 ? MathF.Acos(Math.Clamp(Vector3.Dot(way, heading) / lengths, -1, 1)) : 0;
        return float.RadiansToDegrees(angle) < fov;
    }

    /// <summary>
    /// Without a tree the event is simply dropped.
    /// </summary>
    public void OnObstacleCollision(SwarmController swarm, Obstacle obstacle) =>
        MainAiBehaviorTree?.SendEvent("OnObstacleCollision", swarm, obstacle);

    public void SetAiActionCooldown(AiAction action, float factor)
    {
    }
}
