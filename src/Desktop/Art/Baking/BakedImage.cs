namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>A rasterised image with its empty margins trimmed, ready for an atlas page.</summary>
/// <param name="Pixels">Premultiplied RGBA, row by row.</param>
/// <param name="Offset">From the pivot to the upper left corner, in image pixels.</param>
internal sealed record BakedImage(int Width, int Height, byte[] Pixels, Vector2 Offset)
{
    // greyscale runs from the UI's outline colour to a cool white
    private static readonly int[] GreyDark = [0x1a, 0x21, 0x40];
    private static readonly int[] GreyLight = [0xe6, 0xee, 0xfa];

    /// <summary>In pixels at 1920 × 1080.</summary>
    private const float OutlineWidth = 4.2f;
    private const int OutlineCopies = 12;

    /// <summary>Used for images that are blank or failed to rasterise.</summary>
    public static readonly BakedImage Empty = new(1, 1, new byte[4], default);

    public bool IsOpaque()
    {
        for (int i = 3; i < Pixels.Length; i += 4)
            if (Pixels[i] != 255)
                return false;
        return true;
    }

    /// <summary>The image in greyscale, as a white silhouette, or as an outline.</summary>
    /// <param name="scale">Image pixels per reference pixel.</param>
    public BakedImage WithFilter(SpriteFilter filterKind, float scale)
    {
        if (filterKind == SpriteFilter.None)
            return this;
        if (filterKind == SpriteFilter.Outline)
            return WithFilter(SpriteFilter.White, scale).Widened(OutlineWidth * scale);
        byte[] changed = new byte[Pixels.Length];
        for (int i = 0; i < changed.Length; i += 4)
        {
            // drop low alpha, or a soft shadow would become a white glow
            int alpha = filterKind == SpriteFilter.White ? Math.Max(0, 2 * Pixels[i + 3] - 255) : Pixels[i + 3];
            changed[i + 3] = (byte)alpha;
            int luminance = (Pixels[i] * 77 + Pixels[i + 1] * 150 + Pixels[i + 2] * 29) >> 8;
            for (int k = 0; k < 3; k++)
                changed[i + k] = (byte)(
                    filterKind == SpriteFilter.White
                        ? alpha
                        : (GreyDark[k] * alpha + (GreyLight[k] - GreyDark[k]) * luminance) / 255
                );
        }
        return this with { Pixels = changed };
    }

    private BakedImage Widened(float width) =>
        Redrawn(
            width + 1,
            (canvas, image) =>
            {
                for (int i = 0; i < OutlineCopies; i++)
                {
                    var (sin, cos) = MathF.SinCos(MathF.Tau * i / OutlineCopies);
                    canvas.DrawImage(image, cos * width, sin * width, new SKSamplingOptions(SKFilterMode.Linear));
                }
            }
        );

    private BakedImage Redrawn(float space, Action<SKCanvas, SKImage> draw)
    {
        int margin = (int)MathF.Ceiling(space);
        using var source = SKImage.FromPixelCopy(
            new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul),
            Pixels
        );
        using var bitmap = new SKBitmap(
            new SKImageInfo(Width + 2 * margin, Height + 2 * margin, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(margin, margin);
        draw(canvas, source);
        canvas.Flush();
        return Trim(bitmap, new Vector2(margin) - Offset);
    }

    /// <summary>Crops the transparent margins.</summary>
    public static BakedImage Trim(SKBitmap bitmap, Vector2 pivot)
    {
        var pixels = bitmap.GetPixelSpan();
        int left = bitmap.Width,
            top = bitmap.Height,
            right = 0,
            bottom = 0;
        for (int y = 0; y < bitmap.Height; y++)
        {
            var row = pixels.Slice(y * bitmap.RowBytes, bitmap.Width * 4);
            int first = row.IndexOfAnyExcept((byte)0);
            if (first < 0)
                continue;
            left = Math.Min(left, first / 4);
            right = Math.Max(right, row.LastIndexOfAnyExcept((byte)0) / 4 + 1);
            top = Math.Min(top, y);
            bottom = y + 1;
        }
        if (right == 0)
            return Empty;
        int width = right - left,
            height = bottom - top;
        byte[] trimmed = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
            pixels.Slice((top + y) * bitmap.RowBytes + left * 4, width * 4).CopyTo(trimmed.AsSpan(y * width * 4));
        return new BakedImage(width, height, trimmed, new Vector2(left, top) - pivot);
    }
}
