namespace Marchwyn.Desktop.Drawing;

/// <summary>A picture to draw from, or to draw into.</summary>
internal interface ITexture : IDisposable
{
    int Width { get; }
    int Height { get; }

    /// <summary>Whether the picture hides all behind it, and so needs no blending.</summary>
    bool IsOpaque { get; set; }

    /// <summary>Replaces a rectangle's pixels.</summary>
    /// <param name="pixels">Premultiplied RGBA, row by row.</param>
    void SetPixels(int x, int y, int width, int height, byte[] pixels);

    /// <summary>Returns all pixels as premultiplied RGBA, row by row.</summary>
    byte[] GetPixels();
}
