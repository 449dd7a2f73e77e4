namespace Marchwyn.UI;

/// <summary>
/// A ring on the ground whose lines keep their width whatever its size: bands bent into a circle, one in a colour and a
/// light one on it. A pointer at its rim shows the heading, which is down on the object's own plane.
/// </summary>
public sealed class RingRenderer : Renderer, IColored
{
    private const int Pieces = 60;

    private static readonly Vector2[] Corners = MakeCorners();

    public RingRenderer() => Order = -50;

    public Sprite Band { get; set; }
    public Sprite Line { get; set; }
    public Sprite Pointer { get; set; }
    public Sprite PointerEdge { get; set; }
    public Color Color { get; set; } = Color.White;

    /// <summary>Before the object's scale, and how far the ring stands out from there.</summary>
    public float Radius { get; set; } = 25;
    public float Margin { get; set; } = 1.4f;

    /// <summary>From the middle to the line.</summary>
    public float Size => Radius * Object.Scale.X + Margin;

    protected override float Reach => Size + 4;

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
        var middle = view.ToPixels(Object.Position);
        // one world unit to the right, and one up the field, as they appear on the screen
        var right = view.ToPixelDirection(Vector3.UnitX);
        var up = view.ToPixelDirection(Vector3.UnitZ);
        Bend(list, Band, middle, right, up, color);

        var heading = -Object.Up;
        var tip = middle + (right * heading.X + up * heading.Z) * Size;
        var along = (right * heading.X + up * heading.Z) * SpriteRenderer.UnitsPerPixel;
        var across = (right * heading.Z - up * heading.X) * SpriteRenderer.UnitsPerPixel;
        list.Add(PointerEdge, tip, along, across, color);
        Bend(list, Line, middle, right, up, white);
        list.Add(Pointer, tip, along, across, white);
    }

    private void Bend(DrawList list, Sprite band, Vector2 middle, Vector2 right, Vector2 up, uint color)
    {
        var region = band.Region;
        float outside = Size - region.Min.Y * SpriteRenderer.UnitsPerPixel,
            inside = Size - region.Max.Y * SpriteRenderer.UnitsPerPixel;
        // only the middle half of a band: its ends are blurred
        var quarter = new Vector2((region.UvMax.X - region.UvMin.X) / 4, 0);
        var last = right * Corners[0].X + up * Corners[0].Y;
        for (int i = 1; i <= Pieces; i++)
        {
            var next = right * Corners[i].X + up * Corners[i].Y;
            list.Add(
                region.Page,
                middle + last * outside,
                middle + next * outside,
                middle + next * inside,
                middle + last * inside,
                region.UvMin + quarter,
                region.UvMax - quarter,
                color
            );
            last = next;
        }
    }

    private static Vector2[] MakeCorners()
    {
        var corners = new Vector2[Pieces + 1];
        for (int i = 0; i <= Pieces; i++)
            corners[i] = Helpers.PolarToCart(i * MathF.Tau / Pieces, 1);
        return corners;
    }
}
