namespace Marchwyn.UI;

/// <summary>Draws a strip, authored with its outer side up, bent into an ellipse or a part of one.</summary>
internal static class BentStrip
{
    /// <summary>A full circle in the steps by which an arc's ends are given.</summary>
    public const int FullCircle = 96;

    /// <summary>How far the straight segments may cut into the curve, in screen pixels.</summary>
    private const float MaxError = 0.5f;

    /// <param name="size">The radius in world units.</param>
    /// <param name="right">A world unit along the first axis, in screen pixels.</param>
    /// <param name="up">The same along the second axis.</param>
    /// <param name="first">The step at which the arc begins, counted from the first axis to the second.</param>
    public static void Draw(
        DrawList list,
        Sprite strip,
        float size,
        Vector2 center,
        Vector2 right,
        Vector2 up,
        uint color,
        int first = 0,
        int end = FullCircle
    )
    {
        var region = strip.Region;
        float outside = size - region.Min.Y * SpriteRenderer.UnitsPerPixel,
            inside = size - region.Max.Y * SpriteRenderer.UnitsPerPixel;
        // only the middle half of the strip, because its ends are blurred
        var quarter = new Vector2((region.UvMax.X - region.UvMin.X) / 4, 0);
        float start = first * MathF.Tau / FullCircle,
            arc = (end - first) * MathF.Tau / FullCircle;
        int count = CountSegments(arc, outside * Math.Max(right.Length(), up.Length()));
        var last = GetDirection(start);
        for (int i = 1; i <= count; i++)
        {
            var next = GetDirection(start + arc * i / count);
            list.Add(
                region.Page,
                center + last * outside,
                center + next * outside,
                center + next * inside,
                center + last * inside,
                region.UvMin + quarter,
                region.UvMax - quarter,
                color
            );
            last = next;
        }

        Vector2 GetDirection(float angle)
        {
            var (sin, cos) = MathF.SinCos(angle);
            return right * cos + up * sin;
        }
    }

    /// <summary>Each segment costs a software renderer as much as a small sprite.</summary>
    private static int CountSegments(float arc, float radius) =>
        // a chord over the angle a cuts radius * a² / 8 into the circle
        Math.Max(1, (int)MathF.Ceiling(arc * MathF.Sqrt(radius / (8 * MaxError))));
}
