namespace Marchwyn.UI;

/// <summary>
/// A ring on the ground with a constant line width: two sprite strips bent into a circle, one tinted and one white.
/// A pointer on its rim shows the heading, which is the object's local down.
/// </summary>
public sealed class RingRenderer : Renderer, IColored
{
    private const int SegmentCount = 96;

    /// <summary>Smaller rings look round with half the segments.</summary>
    private const float LargeSize = 11;

    private static readonly Vector2[] UnitCircle = CreateUnitCircle();

    public RingRenderer() => Order = -50;

    public Sprite Band { get; set; }
    public Sprite Line { get; set; }
    public Sprite Pointer { get; set; }
    public Sprite PointerEdge { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>The radius before scaling, and the unscaled margin added to it.</summary>
    public float Radius { get; set; } = 25;
    public float Margin { get; set; } = 1.4f;

    /// <summary>The radius in world units.</summary>
    public float Size => Radius * Object.Scale.X + Margin;

    protected override float BoundsRadius => Size + 4;

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (
            Color.A <= 0
            || !view.IsReady(Band)
            || !view.IsReady(Line)
            || !view.IsReady(Pointer)
            || !view.IsReady(PointerEdge)
        )
            return;
        uint color = Color.Premultiplied(),
            white = Color.White.WithAlpha(Color.A).Premultiplied();
        var center = view.ToPixels(Object.Position);
        // the world's x and z axes in screen pixels
        var right = view.ToPixelDirection(Vector3.UnitX);
        var up = view.ToPixelDirection(Vector3.UnitZ);
        DrawStrip(list, Band, center, right, up, color);

        var heading = -Object.Up;
        var tip = center + (right * heading.X + up * heading.Z) * Size;
        var along = (right * heading.X + up * heading.Z) * SpriteRenderer.UnitsPerPixel;
        var across = (right * heading.Z - up * heading.X) * SpriteRenderer.UnitsPerPixel;
        list.Add(PointerEdge, tip, along, across, color);
        DrawStrip(list, Line, center, right, up, white);
        list.Add(Pointer, tip, along, across, white);
    }

    private void DrawStrip(DrawList list, Sprite strip, Vector2 center, Vector2 right, Vector2 up, uint color)
    {
        var region = strip.Region;
        float outside = Size - region.Min.Y * SpriteRenderer.UnitsPerPixel,
            inside = Size - region.Max.Y * SpriteRenderer.UnitsPerPixel;
        // only the middle half of the strip, because its ends are blurred
        var quarter = new Vector2((region.UvMax.X - region.UvMin.X) / 4, 0);
        var last = right * UnitCircle[0].X + up * UnitCircle[0].Y;
        int step = Size < LargeSize ? 2 : 1;
        for (int i = step; i <= SegmentCount; i += step)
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
