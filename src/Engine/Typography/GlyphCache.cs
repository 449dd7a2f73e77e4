namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>Caches baked glyphs by character, style, size and subpixel offset.</summary>
internal sealed class GlyphCache
{
    /// <summary>Ten larger digits would fill a good part of an atlas page.</summary>
    private const int MaxPrebakedDigitPixels = 128;

    private readonly Dictionary<(int CodePoint, TextStyle Style, int Pixels, int Subpixel), BakedGlyph> glyphs = [];

    /// <summary>Gets a glyph, requesting it on first use; baking may finish in a later frame.</summary>
    public BakedGlyph GetOrBake(int codePoint, TextStyle style, int pixels, int subpixel, ITextureBaker baker)
    {
        if (!glyphs.TryGetValue((codePoint, style, pixels, subpixel), out var glyph))
            glyphs[(codePoint, style, pixels, subpixel)] = glyph = new BakedGlyph(codePoint, style, pixels, subpixel);
        else if (!glyph.IsEvicted)
            return glyph;
        glyph.RequestBake(baker);

        // numbers change on screen, so bake all digits in advance
        if (codePoint is >= '0' and <= '9' && pixels <= MaxPrebakedDigitPixels)
            for (int digit = '0'; digit <= '9'; digit++)
                GetOrBake(digit, style, pixels, subpixel, baker);
        return glyph;
    }
}
