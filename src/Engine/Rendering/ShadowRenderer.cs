namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using Marchwyn.Engine.Cameras;

/// <summary>Draws an ellipse under an object. Shadows are drawn below all upright objects and don't rotate.</summary>
public sealed class ShadowRenderer : Renderer
{
    /// <summary>How much a flare lengthens a shadow, in pixels at 1920 × 1080.</summary>
    private const float FlareLength = 60;

    public ShadowRenderer() => Order = -100;

    public Sprite Sprite { get; set; }

    /// <summary>The on-screen size, in pixels at 1920 × 1080.</summary>
    public Vector2 Size { get; set; } = new(28, 11);

    /// <summary>The offset to the right, away from the light, in the same pixels.</summary>
    public float OffsetX { get; set; } = 4;

    /// <summary>The distance from the object down to the ground.</summary>
    public float GroundDistance { get; set; }

    public float Alpha { get; set; } = 1;

    /// <summary>
    /// What casts the shadow, by default the object's own sprite. Until that has a picture, there is no shadow.
    /// </summary>
    public SpriteRenderer? Body { get; set; }

    protected internal override float BoundsRadius =>
        (Size.X + OffsetX) * SpriteRenderer.UnitsPerPixel * Math.Abs(Object.Scale.X) + GroundDistance;

    protected internal override void Created() => Body ??= Get<SpriteRenderer>();

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (Alpha <= 0 || !view.IsReady(Sprite) || Body is { HasPicture: false })
            return;
        float pixel = SpriteRenderer.UnitsPerPixel * view.PixelsPerUnit * Math.Abs(Object.Scale.X);
        var center =
            view.ToPixels(Object.Position - new Vector3(0, GroundDistance, 0)) + new Vector2(OffsetX * pixel, 0);
        var scale = Size / Sprite.Size * pixel;
        list.Add(
            Sprite,
            center,
            new Vector2(scale.X, 0),
            new Vector2(0, scale.Y),
            Color.White.WithAlpha(Alpha).Premultiplied()
        );
        if (Object.World.Flare is { Strength: > 0 } flare)
            DrawAwayFrom(flare, list, view, center, pixel);
    }

    private void DrawAwayFrom(in Flare flare, DrawList list, in CameraView view, Vector2 center, float pixel)
    {
        var away = center - view.ToPixels(flare.Position with { Y = 0 });
        if (away.LengthSquared() < 1)
            return;
        away = Vector2.Normalize(away);
        var along = away * ((FlareLength + Size.X) * pixel);
        var across = new Vector2(-away.Y, away.X) * (0.8f * Size.X * pixel);
        list.Add(
            Sprite,
            center + along * 0.45f,
            along / Sprite.Size.X,
            across / Sprite.Size.Y,
            Color.White.WithAlpha(Alpha * flare.Strength).Premultiplied()
        );
    }
}
