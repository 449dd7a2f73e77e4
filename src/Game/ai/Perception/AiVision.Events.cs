/*
 * Ties the bot to the match: Enabled calls Subscribe and Disabled calls Unsubscribe, so the
 * handlers are attached only while the bot is enabled. Countdown, border, attack zone and obstacle
 * reports go by name through SendTreeEvent to the behaviour tree, while swarm deaths, missions,
 * kills and strength changes have handlers that update the bot itself. Both lists of events must
 * stay in step, because a static event that is left attached keeps calling a disabled bot.
 */
namespace Marchwyn.AI;

// The match events that are passed on to the bot's behaviour tree.
public sealed partial class AiVision
{
    // a swarm that pushes against a border or an obstacle reports it every step: reused arrays avoid allocations
    private readonly object?[] borderEventArgs = new object?[1];
    /// <summary>
    /// The next report overwrites these arrays, so a receiver must copy the values that it wants to
    /// keep.
    /// </summary>
    private readonly object?[] obstacleEventArgs = new object?[2];
    private Vector3 lastBorderNormal;

    public void OnObstacleCollision(SwarmController swarmController, Obstacle obstacle)
    {
        (obstacleEventArgs[0], obstacleEventArgs[1]) = (swarmController, obstacle);
        SendTreeEvent("OnObstacleCollision", obstacleEventArgs);
    }

    private void Subscribe()
    {
        SwarmController.OnSwarmDestroyed += HandleOnSwarmDestroyed;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        LiveMissionController.OnLiveMissionChanged += HandleOnLiveMissionChanged;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        SwarmGroupController.OnSwarmGroupStrengthChanged += HandleOnSwarmGroupStrengthChanged;
        if (!mySwarmGroupController.Exists())
            return;
        mySwarmGroupController.OnBorderCollisionDetected += HandleOnBorderCollisionDetected;
        mySwarmGroupController.OnEnteredRangeAttackZone += HandleOnEnteredRangeAttackZone;
    }

    private void Unsubscribe()
    {
        SwarmController.OnSwarmDestroyed -= HandleOnSwarmDestroyed;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        LiveMissionController.OnLiveMissionChanged -= HandleOnLiveMissionChanged;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        SwarmGroupController.OnSwarmGroupStrengthChanged -= HandleOnSwarmGroupStrengthChanged;
        // Tests the bare reference where Subscribe asks Exists(), so the handlers also come off an
        // army that no longer passes that test.
        if (mySwarmGroupController is null)
            return;
        mySwarmGroupController.OnBorderCollisionDetected -= HandleOnBorderCollisionDetected;
        mySwarmGroupController.OnEnteredRangeAttackZone -= HandleOnEnteredRangeAttackZone;
    }

    private void SendTreeEvent(string eventName, params object?[] args)
    {
        // Without a tree the event is dropped, not queued.
        if (MainAiBehaviorTree.Exists())
            MainAiBehaviorTree.SendEvent(eventName, args);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn) => SendTreeEvent("OnMatchCountdownEnded");

    private void HandleOnEnteredRangeAttackZone() => SendTreeEvent("OnEnteredRangeAttackZone");

    private void HandleOnBorderCollisionDetected(Vector3 borderNormal)
    {
        // Storing the vector as an object boxes it, so the box is replaced only when the normal
        // changes. The null test covers the first report: a zero normal would equal the initial
        // lastBorderNormal and leave the argument null.
        if (borderEventArgs[0] is null || lastBorderNormal != borderNormal)
            borderEventArgs[0] = lastBorderNormal = borderNormal;
        SendTreeEvent("OnBorderCollision", borderEventArgs);
    }

    private void HandleOnSwarmGroupStrengthChanged(int newStrength, int groupId, bool isMine, bool isHuman)
    {
        if (mySwarmGroupController.Exists() && groupId == mySwarmGroupController.GetGroupID())
            sphereCollider.Radius = visualZones.VisibilityDistance;
    }
}
