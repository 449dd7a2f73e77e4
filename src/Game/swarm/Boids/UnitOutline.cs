namespace Marchwyn.SwarmLogic;

/// <summary>Makes a hero or the golden goat stand out: it keeps its own colours, and the outline shows its army's.</summary>
public sealed class UnitOutline : Renderer
{
    private static readonly uint Gold = Color.Hex("#ffd54a").Premultiplied();

    private SpriteRenderer unit;

    /// <summary>The local player's hero has a golden outline.</summary>
    public bool IsLocalPlayers { get; set; }
    public Color ArmyColor { get; set; } = Color.White;

    protected override float BoundsRadius => 8;

    protected override void Created()
    {
        unit = Object.GetRequired<SpriteRenderer>();
        unit.IsOutlined = true;
    }

    protected override void Draw(DrawList list, in CameraView view)
    {
        if (unit.Color.A < 1 || unit.FindPicture(view) is not { } sprite || !view.IsReady(sprite.Outline))
            return;
        var scale = Object.Scale * SpriteRenderer.UnitsPerPixel;
        var right = view.ToPixelDirection(
            Vector3.Transform(new Vector3(unit.IsMirrored ? -scale.X : scale.X, 0, 0), Object.Rotation)
        );
        var down = view.ToPixelDirection(Vector3.Transform(new Vector3(0, -scale.Y, 0), Object.Rotation));
        var origin = view.ToPixels(Object.Position);
        uint color = IsLocalPlayers ? Gold : ArmyColors.OnRing(ArmyColor, isOwn: false).Premultiplied();
        list.Add(sprite.Outline, origin, right, down, color);
        // the unit once more on top: the order of this renderer and its own is undefined
        list.Add(sprite, origin, right, down, unit.Color.Premultiplied());
    }
}
