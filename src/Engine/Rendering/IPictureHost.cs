namespace Marchwyn.Engine.Rendering;

using Marchwyn.Engine.Typography;

/// <summary>
/// Makes pictures drawable: the window's side of sprites and letters. Without a window there is none, and nothing
/// is drawn.
/// </summary>
public interface IPictureHost
{
    /// <summary>Asked once for each sprite, when it is first drawn: fills its region now or in a later frame.</summary>
    void Bake(Sprite sprite);

    /// <summary>Takes back the memory of a sprite that nobody will draw any more.</summary>
    void Drop(Sprite sprite);

    /// <summary>
    /// Asked once for each letter, style and size, when it is first drawn: fills its regions now or in a later frame.
    /// Letters and interface pictures that share a page are drawn in one go.
    /// </summary>
    void Bake(LetterPicture letter);

    /// <summary>The page with one white pixel, and its place: for plain areas.</summary>
    PictureRegion White { get; }
}
