namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Engine.Rendering;

/// <summary>Rasterises the window's icon.</summary>
internal sealed class IconJob(Sprite sprite, SpritePainter painter, Action<BakedPicture> show) : BakeJob
{
    private const float Size = 128;

    private BakedPicture picture;

    public override void Paint() => picture = painter.Paint(sprite, Size / Math.Max(sprite.Size.X, sprite.Size.Y));

    public override void Place(AtlasPages pages) => show(picture);
}
