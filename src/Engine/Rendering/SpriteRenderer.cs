namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using Marchwyn.Engine.Cameras;

/// <summary>
/// Draws a sprite in the world with its object's rotation: 45° about x faces the camera, 90° lies on the ground.
/// </summary>
public class SpriteRenderer : Renderer, IColored
{
    /// <summary>
    /// World units that one pixel of the art covers. At the camera's usual zoom, 68 units fill the screen's height, and
    /// pictures have exactly the size at which they are baked.
    /// </summary>
    public const float UnitsPerPixel = 68f / 1080;

    private Sprite? lastDrawn;

    public Sprite? Sprite { get; set; }
    public Color Color { get; set; } = Color.White;
    public bool IsMirrored { get; set; }

    /// <summary>0 = alpha blending, 1 = additive.</summary>
    public float Glow { get; set; }

    /// <summary>How far the top leans to the right, as a part of the height; the pivot stays.</summary>
    public float Lean { get; set; }

    /// <summary>A frame is shown only together with its outline, which another renderer draws.</summary>
    public bool IsOutlined { get; set; }

    /// <summary>Whether it has a picture to draw, if only that of another pose.</summary>
    internal bool HasPicture => (lastDrawn ?? Sprite?.Poses?.Finished ?? Sprite) is { Region.IsBaked: true };

    protected internal override float BoundsRadius
    {
        get
        {
            if (Sprite is not { } sprite)
                return 0;
            var farthestCorner = Vector2.Max(sprite.Pivot, sprite.Size - sprite.Pivot);
            var scale = Object.Scale;
            return farthestCorner.Length() * UnitsPerPixel * Math.Max(Math.Abs(scale.X), Math.Abs(scale.Y));
        }
    }

    /// <summary>The sprite, or until that is baked the one before, or else any pose of the unit.</summary>
    public Sprite? FindPicture(in CameraView view)
    {
        if (Sprite is not { } sprite)
            return null;
        if (view.IsReady(sprite) & (!IsOutlined || view.IsReady(sprite.Outline)))
            lastDrawn = sprite;
        lastDrawn ??= sprite.Poses?.Finished;
        if (lastDrawn is null || (IsOutlined && !view.IsReady(lastDrawn.Outline)))
            Object.World.ReportMissingPicture();
        return lastDrawn;
    }

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (Color.A <= 0 || FindPicture(view) is not { } picture)
            return;
        var scale = Object.Scale * UnitsPerPixel;
        var rotation = Object.Rotation;
        var origin = view.ToPixels(Object.Position);
        // the screen vectors of one sprite pixel along its x and y axes
        var axisX = view.ToPixelDirection(
            Vector3.Transform(new Vector3(IsMirrored ? -scale.X : scale.X, 0, 0), rotation)
        );
        var axisY = view.ToPixelDirection(Vector3.Transform(new Vector3(0, -scale.Y, 0), rotation));
        list.Add(picture, origin, axisX, axisY, Color.Premultiplied(Glow), Lean);
    }
}
