namespace Marchwyn.SwarmLogic;

/// <summary>A golden line around the player's own hero: among fifty soldiers the eye finds him at once.</summary>
public sealed class HeroContour : Renderer
{
    private const float Width = 4.2f;
    private const int Sides = 12;

    private static readonly uint Gold = Color.Hex("#ffd54a").Premultiplied();

    private SpriteRenderer hero;
    private Sprite? shape;

    protected override float Reach => 8;

    protected override void Created() => hero = Object.Need<SpriteRenderer>();

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (hero.Sprite is not { } sprite || hero.Color.A < 1 || !view.IsReady(sprite))
            return;
        // until a new picture's shape is baked the last one stands in for it, so that the line doesn't flicker
        if (view.IsReady(sprite.White))
            shape = sprite.White;
        if (shape is null)
            return;
        var scale = Object.Scale * SpriteRenderer.UnitsPerPixel;
        var across = view.ToPixelDirection(
            Vector3.Transform(new Vector3(hero.IsMirrored ? -scale.X : scale.X, 0, 0), Object.Rotation)
        );
        var down = view.ToPixelDirection(Vector3.Transform(new Vector3(0, -scale.Y, 0), Object.Rotation));
        var origin = view.ToPixels(Object.Position);
        for (int i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Sides);
            list.Add(shape, origin + (across * cos + down * sin) * Width, across, down, Gold);
        }
        // nobody knows which of the two is drawn first
        list.Add(sprite, origin, across, down, hero.Color.Premultiplied());
    }
}
