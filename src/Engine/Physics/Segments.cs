/*
 * Computes the squared distance between two segments: zero if they cross, otherwise the smallest
 * distance from an end of one to the other.
 */
namespace Marchwyn.Engine.Physics;

using System.Numerics;

/// <summary>Distances between line segments, which may have zero length.</summary>
internal static class Segments
{
    public static float DistanceSquared(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        // Segments without length go first, because Side is zero for every point of them.
        if (a == b)
            return DistanceSquaredToPoint(c, d, a);
        if (c == d)
            return DistanceSquaredToPoint(a, b, c);
        if (Intersect(a, b, c, d))
            return 0;
        return Math.Min(
            Math.Min(DistanceSquaredToPoint(a, b, c), DistanceSquaredToPoint(a, b, d)),
            Math.Min(DistanceSquaredToPoint(c, d, a), DistanceSquaredToPoint(c, d, b))
        );
    }

    private static float DistanceSquaredToPoint(Vector2 a, Vector2 b, Vector2 point)
    {
        var along = b - a;
        float length = along.LengthSquared();
        // Clamping keeps the nearest point on the segment: from (0,0) to (4,0), the point (6,3)
        // gives 24 / 16, clamped to 1, and so 13.
        float fraction = length == 0 ? 0 : Math.Clamp(Vector2.Dot(point - a, along) / length, 0, 1);
        return Vector2.DistanceSquared(a + along * fraction, point);
    }

    /// <summary>
    /// Mere touching doesn't count here; the end distances then give the zero.
    /// </summary>
    private static bool Intersect(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Side(a, b, c) * Side(a, b, d) < 0 && Side(c, d, a) * Side(c, d, b) < 0;

    private static float Side(Vector2 a, Vector2 b, Vector2 point) =>
        (b.X - a.X) * (point.Y - a.Y) - (b.Y - a.Y) * (point.X - a.X);
}
