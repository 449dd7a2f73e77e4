namespace Marchwyn.Desktop.Art.Film;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Typography;

/// <summary>Bakes each sprite synchronously onto its own page, for rendering without a GPU.</summary>
internal sealed class SoftwareBaker(SpriteRasterizer rasterizer, float scale) : ITextureBaker
{
    private readonly List<BakedImage> pages = [new(1, 1, [255, 255, 255, 255], default)];

    public IReadOnlyList<BakedImage> Pages => pages;

    public AtlasRegion White { get; } = new(0, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One);

    public void Bake(Sprite sprite)
    {
        var image = rasterizer.Rasterize(sprite, scale).WithFilter(sprite.Filter, scale);
        var to = image.Offset + new Vector2(image.Width, image.Height);
        sprite.Region = new AtlasRegion(pages.Count, Vector2.Zero, Vector2.One, image.Offset / scale, to / scale);
        pages.Add(image);
    }

    public void Release(Sprite sprite)
    {
        // nothing to free: the process is short-lived
    }

    public void Bake(BakedGlyph glyph)
    {
        // film strips don't show text
    }
}
