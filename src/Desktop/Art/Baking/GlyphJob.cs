/*
 * Takes a glyph's face, and a backing if its style has an outline, from the disk cache or else the
 * rasteriser, then packs them into Interface pages. Upload reads the two fields that Rasterize
 * fills, so it must come second.
 */
namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Engine.Typography;

/// <summary>Bakes a glyph. Glyphs are requested in screen pixels, so their scale is always 1.</summary>
internal sealed class GlyphJob(
    BakedGlyph glyph,
    GlyphRasterizer rasterizer,
    ImageCache cache,
    ImageCacheKeys keys,
    string skeletonFile
) : BakeJob
{
    /// <summary>
    /// Stays Empty if rasterising throws, so that Upload still has something to pack.
    /// </summary>
    private BakedImage face = BakedImage.Empty;
    private BakedImage? backing;

    public override void Rasterize()
    {
        // Both lookups share one rasterisation, which is skipped if the cache has all that is
        // asked for.
        var layers = new Lazy<(BakedImage Face, BakedImage? Backing)>(() =>
            rasterizer.Rasterize(glyph.CodePoint, glyph.Style, glyph.Pixels, glyph.Subpixel / 4f)
        );
        string description = $"{glyph.CodePoint} {glyph.Pixels} {glyph.Subpixel} {glyph.Style}";
        face = cache.GetOrCreate(keys.Compute("face " + description, skeletonFile), () => layers.Value.Face);
        if (glyph.Style.Outline > 0)
            backing = cache.GetOrCreate(
                keys.Compute("back " + description, skeletonFile),
                () => layers.Value.Backing ?? BakedImage.Empty
            );
    }

    public override void Upload(AtlasPages pages)
    {
        // An evicted glyph takes no atlas space.
        if (glyph.IsEvicted)
            return;
        glyph.Face = pages.Pack(face, PageGroup.Interface, 1);
        if (backing is not null)
            glyph.Backing = pages.Pack(backing, PageGroup.Interface, 1);
    }
}
