namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// A glyph baked for one size. The texture baker sets both regions, in screen pixels from the pen on the baseline, y
/// down; whole numbers keep glyphs sharp.
/// </summary>
public sealed class BakedGlyph(int codePoint, TextStyle style, int pixels, int subpixel = 0)
{
    /// <summary>A code point, or <see cref="VectorFont.ClockColon"/>.</summary>
    public int CodePoint => codePoint;

    public TextStyle Style => style;

    /// <summary>The font size in pixels of the screen.</summary>
    public int Pixels => pixels;

    /// <summary>
    /// The horizontal offset in quarter pixels. Small glyphs would be unevenly spaced if snapped to whole pixels.
    /// </summary>
    public int Subpixel => subpixel;

    /// <summary>The glyph itself, white or with a gradient; tinted with the text's colour.</summary>
    public AtlasRegion Face { get; set; }

    /// <summary>
    /// Outline, extrusion and shadow in one white layer, tinted with the outline colour and drawn below all faces of
    /// the text. Empty if the style has no outline.
    /// </summary>
    public AtlasRegion Backing { get; set; }

    public int LastDrawnFrame { get; internal set; }

    /// <summary>Its regions were released; it is baked again on next use.</summary>
    public bool IsEvicted { get; private set; }

    /// <summary>Releases the regions of an unused glyph; called by the texture baker.</summary>
    public void Evict()
    {
        IsEvicted = true;
        Face = Backing = default;
    }

    internal void RequestBake(ITextureBaker baker)
    {
        IsEvicted = false;
        baker.Bake(this);
    }
}
