namespace Marchwyn.Desktop;

using Marchwyn.Engine;

/// <summary>Letters are asked for in pixels of the screen, so their scale is always 1.</summary>
internal sealed class LetterJob(LetterPicture letter, LetterPainter painter) : BakeJob
{
    private BakedPicture face;
    private BakedPicture? back;

    public override void Paint() => (face, back) = painter.Paint(letter.Letter, letter.Style, letter.Pixels, letter.Quarter / 4f);

    public override void Place(AtlasPages pages)
    {
        letter.Face = pages.Place(face, PageGroup.Interface, 1);
        if (back is not null)
            letter.Back = pages.Place(back, PageGroup.Interface, 1);
    }
}
