namespace Marchwyn.AI;

// The match events that are passed on to the bot's behaviour tree.
public sealed partial class AiVision
{
    // whoever pushes against a shore or a rock tells so in every step: these save the garbage
    private readonly object?[] borderNews = new object?[1];
    private readonly object?[] obstacleNews = new object?[2];
    private Vector3 lastBorderNormal;

    public void OnObstacleCollision(SwarmController swarmController, Obstacle obstacle)
    {
        (obstacleNews[0], obstacleNews[1]) = (swarmController, obstacle);
        Tell("OnObstacleCollision", obstacleNews);
    }

    private void ListenToMatch()
    {
        SwarmController.OnSwarmDestroyed += HandleOnSwarmDestroyed;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        SwarmGroupController.OnPlayerKilled += HandleOnPlayerKilled;
        SwarmGroupController.OnSwarmGroupStrengthChanged += HandleOnSwarmGroupStrengthChanged;
        if (!mySwarmGroupController.Exists())
            return;
        mySwarmGroupController.OnBorderCollisionDetected += HandleOnBorderCollisionDetected;
        mySwarmGroupController.OnEnteredRangeAttackZone += HandleOnEnteredRangeAttackZone;
    }

    private void StopListening()
    {
        SwarmController.OnSwarmDestroyed -= HandleOnSwarmDestroyed;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        SwarmGroupController.OnPlayerKilled -= HandleOnPlayerKilled;
        SwarmGroupController.OnSwarmGroupStrengthChanged -= HandleOnSwarmGroupStrengthChanged;
        if (mySwarmGroupController is null)
            return;
        mySwarmGroupController.OnBorderCollisionDetected -= HandleOnBorderCollisionDetected;
        mySwarmGroupController.OnEnteredRangeAttackZone -= HandleOnEnteredRangeAttackZone;
    }

    private void Tell(string what, params object?[] news)
    {
        if (MainAiBehaviorTree.Exists())
            MainAiBehaviorTree.SendEvent(what, news);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn) => Tell("OnMatchCountdownEnded");

    private void HandleOnEnteredRangeAttackZone() => Tell("OnEnteredRangeAttackZone");

    private void HandleOnBorderCollisionDetected(Vector3 borderNormal)
    {
        if (borderNews[0] is null || lastBorderNormal != borderNormal)
            borderNews[0] = lastBorderNormal = borderNormal;
        Tell("OnBorderCollision", borderNews);
    }

    private void HandleOnSwarmGroupStrengthChanged(int newStrength, int groupId, bool isMine, bool isHuman)
    {
        if (mySwarmGroupController.Exists() && groupId == mySwarmGroupController.GetGroupID())
            sphereCollider.Radius = visualZones.VisibilityDistance;
    }
}
