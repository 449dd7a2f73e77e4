namespace Marchwyn.SwarmLogic;

/// <summary>Queries over an army's swarms. Those that run every step don't allocate.</summary>
internal static class SwarmListExtensions
{
    public static SwarmController? FindById(this List<SwarmController> swarms, int swarmId)
    {
        foreach (var swarm in swarms)
        {
            if (swarm.GetSwarmId() == swarmId)
                return swarm;
        }
        return null;
    }

    public static int CountSoldiers(this List<SwarmController> swarms)
    {
        int soldiers = 0;
        foreach (var swarm in swarms)
            soldiers += swarm.GetCurrentBoidCount();
        return soldiers;
    }

    public static float AverageSpeed(this List<SwarmController> swarms)
    {
        float sum = 0;
        foreach (var swarm in swarms)
            sum += swarm.SwarmSpeedPerSecond;
        return swarms.Count == 0 ? 0 : sum / swarms.Count;
    }

    /// <summary>The levels of the enabled swarms; without any, from positive to negative infinity.</summary>
    public static (float Min, float Max) LevelRange(this List<SwarmController> swarms)
    {
        var (min, max) = (float.PositiveInfinity, float.NegativeInfinity);
        foreach (var swarm in swarms)
        {
            if (swarm.IsRunning)
                (min, max) = (Math.Min(min, swarm.GetSwarmStrength()), Math.Max(max, swarm.GetSwarmStrength()));
        }
        return (min, max);
    }

    /// <summary>
    /// The position of the farthest swarm that is not ahead of the centre; the centre for a single swarm.
    /// </summary>
    public static Vector3 RearPosition(this List<SwarmController> swarms, Vector3 center, Vector3 heading)
    {
        if (swarms.Count < 2)
            return center;
        var (rear, maxDistance) = (center, -1f);
        foreach (var swarm in swarms)
        {
            var offset = swarm.GetSwarmPosition() - center;
            if (Vector3.Dot(offset, heading) <= 0 && offset.Length() > maxDistance)
                (rear, maxDistance) = (swarm.GetSwarmPosition(), offset.Length());
        }
        return rear;
    }

    public static SwarmController? FindNearest(this List<SwarmController> swarms, Vector3 point) =>
        swarms.MinBy(swarm => Vector3.DistanceSquared(swarm.GetSwarmPosition(), point));
}
