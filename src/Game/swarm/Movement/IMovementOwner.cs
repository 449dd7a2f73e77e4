namespace Marchwyn.SwarmLogic;

/// <summary>The swarm as <see cref="SwarmMovement"/> sees it. A callback may give new orders.</summary>
internal interface IMovementOwner
{
    int BoidCount { get; }
    SpeedConditions SpeedConditions { get; }

    float GetRadius();

    /// <summary>The nearest position that is not too far from the rest of the army.</summary>
    Vector3 ClampToLeash(Vector3 position);

    void OnOrderStarted(Vector3 target);
    void OnArrived();
    void OnBurstStopped();
    void OnSlowDownEnded();
    void OnBorderHit(Vector3 normal);
    void OnObstacleHit(Obstacle obstacle);
}
