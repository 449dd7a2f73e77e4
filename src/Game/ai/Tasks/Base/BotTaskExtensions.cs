namespace Marchwyn.AI;

/// <summary>Tests on points and swarm variables that the bot tasks share.</summary>
internal static class BotTaskExtensions
{
    private const float SquaredEpsilon = 9.9999994e-11f;

    /// <summary>Equal except for rounding errors.</summary>
    public static bool ApproximatelyEquals(this Vector3 point, Vector3 other) =>
        Vector3.DistanceSquared(point, other) < SquaredEpsilon;

    /// <summary>The origin means that no point is set.</summary>
    public static bool IsSet(this Vector3 point) => !point.ApproximatelyEquals(Vector3.Zero);

    /// <summary>The variable's swarm, or null unless it is alive.</summary>
    public static SwarmController? AliveOrNull(this SharedSwarmController slot) =>
        slot.Value.OrNull() is { } swarm && swarm.IsAlive() ? swarm : null;
}
