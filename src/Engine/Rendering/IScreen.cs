namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>What only a window can do with pictures: draw into them, and save what it shows.</summary>
public interface IScreen
{
    /// <summary>Draws into a picture instead of onto the screen, and fills in the picture's region.</summary>
    /// <param name="size">The area that the list covers, in its own pixels.</param>
    /// <param name="scale">How many pixels of the picture one of the list's becomes.</param>
    void DrawInto(Sprite picture, DrawList list, Vector2 size, float scale);

    /// <summary>Saves the whole screen as it was last shown, as a PNG; written a little later.</summary>
    void Save(string file);
}
