namespace Marchwyn.UI;

/// <summary>
/// A ring on the ground with a constant line width: two sprite strips bent into a circle, one tinted and one white.
/// A pointer on its rim shows the heading, which is the object's local down.
/// </summary>
public sealed class RingRenderer : Renderer, IColored
{
    private const float MinCrowdSize = 8.5f;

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

    /// <summary>The radius in which the army's figures stand: hero and beast need more than the smallest ring.</summary>
    public float CrowdSize => Math.Max(Size, MinCrowdSize);

    protected override float BoundsRadius => Size + 4;

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (Color.A <= 0 || !view.AreReady(Band, Line, Pointer, PointerEdge))
            return;
        uint color = Color.Premultiplied(),
            white = Color.White.WithAlpha(Color.A).Premultiplied();
        var center = view.ToPixels(Object.Position);
        // the world's x and z axes in screen pixels
        var right = view.ToPixelDirection(Vector3.UnitX);
        var up = view.ToPixelDirection(Vector3.UnitZ);
        BentStrip.Draw(list, Band, Size, center, right, up, color);

        var heading = -Object.Up;
        var tip = center + (right * heading.X + up * heading.Z) * Size;
        var along = (right * heading.X + up * heading.Z) * SpriteRenderer.UnitsPerPixel;
        var across = (right * heading.Z - up * heading.X) * SpriteRenderer.UnitsPerPixel;
        list.Add(PointerEdge, tip, along, across, color);
        BentStrip.Draw(list, Line, Size, center, right, up, white);
        list.Add(Pointer, tip, along, across, white);
    }
}
