namespace Marchwyn.Engine;

/// <summary>
/// Makes pictures drawable: the window's side of sprites and letters. Without a window there is none, and nothing
/// is drawn.
/// </summary>
public interface IPictureHost
{
    /// <summary>Asked once for each sprite, when it is first drawn: fills its region now or in a later frame.</summary>
    void Bake(Sprite sprite);

    /// <summary>The page with one white pixel, and its place: for plain areas.</summary>
    PictureRegion White { get; }
}
