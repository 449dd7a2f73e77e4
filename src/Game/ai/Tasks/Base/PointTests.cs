namespace Marchwyn.AI;

/// <summary>How the bots' tasks look at places and swarms.</summary>
internal static class PointTests
{
    private const float Nothing = 9.9999994e-11f;

    /// <summary>The same place, but for rounding.</summary>
    public static bool IsAt(this Vector3 point, Vector3 other) => Vector3.DistanceSquared(point, other) < Nothing;

    /// <summary>The middle of the island stands for no place at all.</summary>
    public static bool IsSet(this Vector3 point) => !point.IsAt(Vector3.Zero);

    /// <summary>The swarm, while it is on the island.</summary>
    public static SwarmController? Living(this SharedSwarmController slot) =>
        slot.Value.OrNull() is { } swarm && swarm.IsAlive() ? swarm : null;
}
