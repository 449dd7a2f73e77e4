namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>A rasterised image with its empty margins trimmed, ready for an atlas page.</summary>
/// <param name="Pixels">Premultiplied RGBA, row by row.</param>
/// <param name="Corner">From the pivot to the upper left corner, in image pixels.</param>
internal sealed record BakedPicture(int Width, int Height, byte[] Pixels, Vector2 Corner)
{
    // greyscale runs from the UI's outline colour to a cool white
    private static readonly int[] Ink = [0x1a, 0x21, 0x40];
    private static readonly int[] Haze = [0xe6, 0xee, 0xfa];

    /// <summary>In pixels at 1920 × 1080.</summary>
    private const float Softness = 4;

    /// <summary>Used for images that are blank or failed to rasterise.</summary>
    public static readonly BakedPicture Nothing = new(1, 1, new byte[4], default);

    /// <summary>The image in greyscale, as a white silhouette, or blurred.</summary>
    /// <param name="scale">Image pixels per reference pixel.</param>
    public BakedPicture In(SpriteLook look, float scale)
    {
        if (look == SpriteLook.AsDrawn)
            return this;
        if (look == SpriteLook.Blurred)
            return Blurred(Softness * scale);
        byte[] changed = new byte[Pixels.Length];
        for (int i = 0; i < changed.Length; i += 4)
        {
            // drop low alpha, or a soft shadow would become a white glow
            int alpha = look == SpriteLook.White ? Math.Max(0, 2 * Pixels[i + 3] - 255) : Pixels[i + 3];
            changed[i + 3] = (byte)alpha;
            int light = (Pixels[i] * 77 + Pixels[i + 1] * 150 + Pixels[i + 2] * 29) >> 8;
            for (int k = 0; k < 3; k++)
                changed[i + k] = (byte)(
                    look == SpriteLook.White ? alpha : (Ink[k] * alpha + (Haze[k] - Ink[k]) * light) / 255
                );
        }
        return this with { Pixels = changed };
    }

    private BakedPicture Blurred(float sigma)
    {
        int margin = (int)MathF.Ceiling(3 * sigma);
        using var sharp = SKImage.FromPixelCopy(
            new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul),
            Pixels
        );
        using var soft = new SKBitmap(
            new SKImageInfo(Width + 2 * margin, Height + 2 * margin, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        using var canvas = new SKCanvas(soft);
        using var filter = SKImageFilter.CreateBlur(sigma, sigma);
        using var paint = new SKPaint { ImageFilter = filter };
        canvas.Clear(SKColors.Transparent);
        canvas.DrawImage(sharp, margin, margin, SKSamplingOptions.Default, paint);
        canvas.Flush();
        return Trim(soft, new Vector2(margin) - Corner);
    }

    /// <summary>Crops the transparent margins.</summary>
    public static BakedPicture Trim(SKBitmap whole, Vector2 pivot)
    {
        var pixels = whole.GetPixelSpan();
        int left = whole.Width,
            top = whole.Height,
            right = 0,
            bottom = 0;
        for (int y = 0; y < whole.Height; y++)
        {
            var row = pixels.Slice(y * whole.RowBytes, whole.Width * 4);
            int first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
                continue;
            left = Math.Min(left, first / 4);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0) / 4 + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        if (right == 0)
            return Nothing;
        int width = right - left,
            height = bottom - top;
        byte[] part = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            pixels.Slice((top + y) * whole.RowBytes + left * 4, width * 4).CopyTo(part.AsSpan(y * width * 4));
        return new BakedPicture(width, height, part, new Vector2(left, top) - pivot);
    }
}
