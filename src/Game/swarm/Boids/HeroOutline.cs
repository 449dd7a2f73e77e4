namespace Marchwyn.SwarmLogic;

/// <summary>Makes a hero stand out among his soldiers: he keeps his own colours, and his outline shows his army's.</summary>
public sealed class HeroOutline : Renderer
{
    private const float Width = 4.2f;
    private const int Copies = 12;

    private static readonly uint Gold = Color.Hex("#ffd54a").Premultiplied();

    private SpriteRenderer hero;
    private Sprite? silhouette;

    /// <summary>The local player's hero has a golden outline.</summary>
    public bool IsLocalPlayers { get; set; }
    public Color ArmyColor { get; set; } = Color.White;

    protected override float BoundsRadius => 8;

    protected override void Created() => hero = Object.GetRequired<SpriteRenderer>();

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (hero.Sprite is not { } sprite || hero.Color.A < 1 || !view.IsReady(sprite))
            return;
        // the last silhouette is used until the new frame's is baked, so that the outline doesn't flicker
        if (view.IsReady(sprite.White))
            silhouette = sprite.White;
        if (silhouette is null)
            return;
        var scale = Object.Scale * SpriteRenderer.UnitsPerPixel;
        var right = view.ToPixelDirection(
            Vector3.Transform(new Vector3(hero.IsMirrored ? -scale.X : scale.X, 0, 0), Object.Rotation)
        );
        var down = view.ToPixelDirection(Vector3.Transform(new Vector3(0, -scale.Y, 0), Object.Rotation));
        var origin = view.ToPixels(Object.Position);
        uint color = IsLocalPlayers ? Gold : ArmyColors.OnRing(ArmyColor, isOwn: false).Premultiplied();
        for (int i = 0; i < Copies; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Copies);
            list.Add(silhouette, origin + (right * cos + down * sin) * Width, right, down, color);
        }
        // the hero once more on top: the order of this renderer and his own is undefined
        list.Add(sprite, origin, right, down, hero.Color.Premultiplied());
    }
}
