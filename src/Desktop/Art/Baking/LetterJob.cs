namespace Marchwyn.Desktop;

using Marchwyn.Engine;

internal sealed class LetterJob(LetterPicture letter, LetterPainter painter) : BakeJob
{
    private BakedPicture face;
    private BakedPicture? back;

    /// <summary>Letters are asked for in pixels of the screen, so its scale doesn't matter.</summary>
    public override void Paint(float scale) => 
        (face, back) = painter.Paint(letter.Letter, letter.Style, letter.Pixels, letter.Quarter / 4f);

    public override void Place(AtlasPages pages)
    {
        letter.Face = pages.Place(face, AtlasPages.Interface, 1);
        if (back is not null)
            letter.Back = pages.Place(back, AtlasPages.Interface, 1);
    }
}
