namespace Marchwyn.Engine.Typography;

using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Rendering;

/// <summary>
/// A letter painted for one size. Whoever bakes it fills in the two regions, their corners in pixels of the screen
/// from the pen on the baseline, y down; whole numbers keep letters sharp.
/// </summary>
public sealed class LetterPicture(int letter, LetterStyle style, int pixels, int quarter = 0)
{
    /// <summary>A code point, or <see cref="Alphabet.ClockColon"/>.</summary>
    public int Letter => letter;

    public LetterStyle Style => style;

    /// <summary>The font size in pixels of the screen.</summary>
    public int Pixels => pixels;

    /// <summary>
    /// So many quarters of a pixel the letter is painted further to the right. Small letters need that: moved to whole
    /// pixels, they would stand unevenly.
    /// </summary>
    public int Quarter => quarter;

    /// <summary>The letter itself, white or shaded; drawn in the text's colour.</summary>
    public PictureRegion Face { get; set; }

    /// <summary>
    /// Outline, drop and shadow in one, white; drawn in the outline's colour below the faces of the whole text.
    /// Empty when the style has none.
    /// </summary>
    public PictureRegion Back { get; set; }

    /// <summary>The frame in which a text last showed it.</summary>
    public int LastShown { get; internal set; }

    /// <summary>Not kept any longer: when a text wants it again, it is baked anew.</summary>
    public bool IsForgotten { get; private set; }

    /// <summary>For whoever bakes: gives up a letter that nobody shows.</summary>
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
