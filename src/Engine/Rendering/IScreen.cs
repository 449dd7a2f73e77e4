namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>Rendering operations that need a window: render targets and screenshots.</summary>
public interface IScreen
{
    /// <summary>Renders a list into a sprite and sets the sprite's region.</summary>
    /// <param name="size">The area that the list covers, in the list's pixels.</param>
    /// <param name="scale">Target pixels per pixel of the list.</param>
    void DrawInto(Sprite target, DrawList list, Vector2 size, float scale);

    /// <summary>Saves the last drawn frame as a PNG, asynchronously.</summary>
    void SaveScreenshot(string file);
}
