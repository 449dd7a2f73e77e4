namespace Marchwyn.Engine.Physics;

using System.Numerics;

/// <summary>Distances between line segments, which may have zero length.</summary>
internal static class Segments
{
    public static float DistanceSquared(Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        if (a == b)
            return ToPoint(c, d, a);
        if (c == d)
            return ToPoint(a, b, c);
        if (Cross(a, b, c, d))
            return 0;
        return Math.Min(Math.Min(ToPoint(a, b, c), ToPoint(a, b, d)), Math.Min(ToPoint(c, d, a), ToPoint(c, d, b)));
    }

    private static float ToPoint(Vector2 a, Vector2 b, Vector2 point)
    {
        var along = b - a;
        float length = along.LengthSquared();
        float share = length == 0 ? 0 : Math.Clamp(Vector2.Dot(point - a, along) / length, 0, 1);
        return Vector2.DistanceSquared(a + along * share, point);
    }

    private static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Side(a, b, c) * Side(a, b, d) < 0 && Side(c, d, a) * Side(c, d, b) < 0;

    private static float Side(Vector2 a, Vector2 b, Vector2 point) =>
        (b.X - a.X) * (point.Y - a.Y) - (b.Y - a.Y) * (point.X - a.X);
}
