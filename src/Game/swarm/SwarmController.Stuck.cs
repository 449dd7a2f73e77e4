namespace Marchwyn.SwarmLogic;

/// <summary>What a swarm does when it walks and doesn't get on.</summary>
public sealed partial class SwarmController
{
    private const float StuckShare = 0.2f;
    private const float SecondsToGiveUp = 0.6f;
    private const float SecondsToLookAround = 0.3f;

    private float stuckSeconds;
    private bool isStuck;
    private bool isGoingAround;

    private void GetUnstuck()
    {
        isStuck = !SwarmAtTarget && Vector3.Distance(currentPosition, lastPosition) < newSwarmSpeed * StuckShare;
        stuckSeconds = isStuck || isGoingAround ? stuckSeconds + Time.Step : 0;
        if (stuckSeconds < (moveSwarmToCenter ? SecondsToGiveUp : SecondsToLookAround))
            return;
        stuckSeconds = 0;
        // something stands on the point where it was to gather, or before it
        if (moveSwarmToCenter)
            Arrive();
        else if (isGoingAround || Vector3.Dot(orderedPoint - currentPosition, SwarmDirection) > 0)
            GoAround();
    }

    /// <summary>
    /// Caught between rocks, or between one and the shore, on the way to a place where it could stand: it looks for another
    /// way there. Whoever has passed the place, or was sent into the sea or against a rock, has come as far as he can.
    /// </summary>
    private void GoAround()
    {
        var map = AI.IslandMap.Current;
        isGoingAround = !moveSwarmToCenter && map.HasRoomAt(orderedPoint, GetRadius());
        if (!isGoingAround)
            return;
        var next = map.FindNextStop(currentPosition, orderedPoint, GetRadius());
        isGoingAround = next != orderedPoint;
        SwarmDirection = (next - currentPosition).NormalizedOrZero();
        SetRotation();
    }
}
