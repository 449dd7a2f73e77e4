/*
 * Paints a glyph's face and, if its style has an outline, the layer behind it, each through the
 * disk cache under its own key. Paint fills the two fields that Place hands to the atlas, so it
 * has to run first.
 */
namespace Marchwyn.Desktop.Art.Baking;

using Marchwyn.Desktop.Art.Lettering;
using Marchwyn.Engine.Typography;

/// <summary>Bakes a glyph. Glyphs are requested in screen pixels, so their scale is always 1.</summary>
internal sealed class LetterJob(
    LetterPicture letter,
    LetterPainter painter,
    PictureCache cache,
    PictureKeys keys,
    string skeletons
) : BakeJob
{
    private BakedPicture face;
    private BakedPicture? back;

    public override void Paint()
    {
        // One call paints both layers, so it is made lazily: once if either cache lookup misses,
        // not at all if both hit.
        var both = new Lazy<(BakedPicture Face, BakedPicture? Back)>(() =>
            painter.Paint(letter.Letter, letter.Style, letter.Pixels, letter.Quarter / 4f)
        );
        string what = $"{letter.Letter} {letter.Pixels} {letter.Quarter} {letter.Style}";
        face = cache.GetOrPaint(keys.Of("face " + what, skeletons), () => both.Value.Face);
        if (letter.Style.Outline > 0)
            back = cache.GetOrPaint(keys.Of("back " + what, skeletons), () => both.Value.Back ?? BakedPicture.Nothing);
    }

    public override void Place(AtlasPages pages)
    {
        if (letter.IsForgotten)
            return;
        letter.Face = pages.Place(face, PageGroup.Interface, 1);
        if (back is not null)
            letter.Back = pages.Place(back, PageGroup.Interface, 1);
    }
}
