namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// A glyph baked for one size. The texture baker sets both regions, in screen pixels from the pen on the baseline, y
/// down; whole numbers keep glyphs sharp.
/// </summary>
public sealed class LetterPicture(int letter, LetterStyle style, int pixels, int quarter = 0)
{
    /// <summary>A code point, or <see cref="Alphabet.ClockColon"/>.</summary>
    public int Letter => letter;

    public LetterStyle Style => style;

    /// <summary>The font size in pixels of the screen.</summary>
    public int Pixels => pixels;

    /// <summary>
    /// The horizontal offset in quarter pixels. Small glyphs would be unevenly spaced if snapped to whole pixels.
    /// </summary>
    public int Quarter => quarter;

    /// <summary>The glyph itself, white or with a gradient; tinted with the text's colour.</summary>
    public PictureRegion Face { get; set; }

    /// <summary>
    /// Outline, extrusion and shadow in one white layer, tinted with the outline colour and drawn below all faces of
    /// the text. Empty if the style has no outline.
    /// </summary>
    public PictureRegion Back { get; set; }

    public int LastShown { get; internal set; }

    /// <summary>Its regions were released; it is baked again on next use.</summary>
    public bool IsForgotten { get; private set; }

    /// <summary>Releases the regions of an unused glyph; called by the texture baker.</summary>
    public void Forget()
    {
        IsForgotten = true;
        Face = Back = default;
    }

    internal void Want(IPictureHost host)
    {
        IsForgotten = false;
        host.Bake(this);
    }
}
