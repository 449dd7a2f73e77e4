namespace Marchwyn.Core;

public static partial class Helpers
{
    /// <summary>
    /// The intersection of the lines p1-p2 and p3-p4, and the nearest point to it on each segment. All three are NaN
    /// for parallel lines.
    /// </summary>
    public static void FindIntersection(
        Vector2 p1,
        Vector2 p2,
        Vector2 p3,
        Vector2 p4,
        out bool linesIntersect,
        out bool segmentsIntersect,
        out Vector2 intersection,
        out Vector2 closeP1,
        out Vector2 closeP2
    )
    {
        var first = p2 - p1;
        var second = p4 - p3;
        float denominator = first.Y * second.X - first.X * second.Y;
        float t1 = ((p1.X - p3.X) * second.Y + (p3.Y - p1.Y) * second.X) / denominator;

        linesIntersect = !float.IsInfinity(t1);
        if (!linesIntersect)
        {
            segmentsIntersect = false;
            intersection = closeP1 = closeP2 = new Vector2(float.NaN);
            return;
        }

        intersection = p1 + first * t1;
        float t2 = ((p3.X - p1.X) * first.Y + (p1.Y - p3.Y) * first.X) / -denominator;
        segmentsIntersect = t1 is >= 0 and <= 1 && t2 is >= 0 and <= 1;
        closeP1 = p1 + first * Math.Clamp(t1, 0, 1);
        closeP2 = p3 + second * Math.Clamp(t2, 0, 1);
    }
}
