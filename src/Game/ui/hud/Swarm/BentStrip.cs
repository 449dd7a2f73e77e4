namespace Marchwyn.UI;

/// <summary>Draws a strip, authored with its outer side up, bent into an ellipse or a part of one.</summary>
internal static class BentStrip
{
    /// <summary>In a full circle.</summary>
    public const int SegmentCount = 96;

    /// <summary>Smaller circles look round with half the segments.</summary>
    private const float LargeSize = 11;

    private static readonly Vector2[] UnitCircle = CreateUnitCircle();

    /// <param name="size">The radius in world units.</param>
    /// <param name="right">A world unit along the first axis, in screen pixels.</param>
    /// <param name="up">The same along the second axis.</param>
    /// <param name="first">The segment to begin with, counted from the first axis to the second.</param>
    public static void Draw(
        DrawList list,
        Sprite strip,
        float size,
        Vector2 center,
        Vector2 right,
        Vector2 up,
        uint color,
        int first = 0,
        int end = SegmentCount
    )
    {
        var region = strip.Region;
        float outside = size - region.Min.Y * SpriteRenderer.UnitsPerPixel,
            inside = size - region.Max.Y * SpriteRenderer.UnitsPerPixel;
        // only the middle half of the strip, because its ends are blurred
        var quarter = new Vector2((region.UvMax.X - region.UvMin.X) / 4, 0);
        var last = right * UnitCircle[first].X + up * UnitCircle[first].Y;
        int step = size < LargeSize ? 2 : 1;
        for (int i = first + step; i <= end; i += step)
        {
            var next = right * UnitCircle[i].X + up * UnitCircle[i].Y;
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
    }

    private static Vector2[] CreateUnitCircle()
    {
        var points = new Vector2[SegmentCount + 1];
        for (int i = 0; i <= SegmentCount; i++)
            points[i] = Helpers.PolarToCart(i * MathF.Tau / SegmentCount, 1);
        return points;
    }
}
