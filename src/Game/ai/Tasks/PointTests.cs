namespace Marchwyn.AI;

/// <summary>How the bots' tasks compare places.</summary>
internal static class PointTests
{
    private const float Nothing = 9.9999994e-11f;

    /// <summary>The same place, but for rounding.</summary>
    public static bool IsAt(this Vector3 point, Vector3 other) => Vector3.DistanceSquared(point, other) < Nothing;
}
