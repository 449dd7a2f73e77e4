/*
 * Scales a sprite so that its longer side becomes 128 pixels, 64 × 32 by 2 for example, and passes
 * it to a callback, not an atlas page.
 */
namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Engine.Rendering;

/// <summary>Rasterises the window's icon.</summary>
internal sealed class IconJob(Sprite sprite, SpriteRasterizer rasterizer, Action<BakedImage> onReady) : BakeJob
{
    private const float Size = 128;

    private BakedImage image = BakedImage.Empty;

    public override void Rasterize() =>
        image = rasterizer.Rasterize(sprite, Size / Math.Max(sprite.Size.X, sprite.Size.Y));

    public override void Upload(AtlasPages pages) => onReady(image);
}
