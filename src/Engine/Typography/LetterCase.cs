namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>Caches baked glyphs by character, style, size and subpixel offset.</summary>
internal sealed class LetterCase
{
    private readonly Dictionary<(int Letter, LetterStyle Style, int Pixels, int Subpixel), LetterPicture> pictures = [];

    /// <summary>Gets a glyph, requesting it on first use; baking may finish in a later frame.</summary>
    public LetterPicture Find(int letter, LetterStyle style, int pixels, int quarter, IPictureHost host)
    {
        if (pictures.TryGetValue((letter, style, pixels, quarter), out var picture))
        {
            if (picture.IsForgotten)
                picture.Want(host);
            return picture;
        }
        picture = new LetterPicture(letter, style, pixels, quarter);
        pictures.Add((letter, style, pixels, quarter), picture);
        picture.Want(host);

        // numbers change on screen, so bake all digits in advance
        if (letter is >= '0' and <= '9')
            for (int digit = '0'; digit <= '9'; digit++)
                Find(digit, style, pixels, quarter, host);
        return picture;
    }
}
