/*
 * Wraps a texture or render target for GraphicsCardPainter and owns it, so disposing the wrapper
 * frees it; pixels cross as four bytes each.
 */
namespace Marchwyn.Desktop.Drawing;

using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

/// <summary>A picture in the graphics card's memory.</summary>
internal sealed class GraphicsCardTexture(Texture2D texture) : ITexture
{
    public Texture2D Texture => texture;
    public int Width => texture.Width;
    public int Height => texture.Height;
    /// <summary>
    /// False until set, so a new picture is blended and filtered linearly when drawn.
    /// </summary>
    public bool IsOpaque { get; set; }

    public void SetPixels(int x, int y, int width, int height, byte[] pixels) =>
        texture.SetData(0, new Rectangle(x, y, width, height), pixels, 0, width * height * 4);

    public byte[] GetPixels()
    {
        byte[] pixels = new byte[Width * Height * 4];
        texture.GetData(pixels);
        return pixels;
    }

    public void Dispose() => texture.Dispose();
}
