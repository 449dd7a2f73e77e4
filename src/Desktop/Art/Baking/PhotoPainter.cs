/*
 * Stretches a decoded image to the sprite's size at the given scale, whatever its own proportions,
 * and trims it with the pivot scaled alike.
 */
namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>Decodes an external PNG or JPEG and resizes it.</summary>
internal static class PhotoPainter
{
    public static BakedPicture Paint(Sprite sprite, byte[] photo, float scale)
    {
        using var whole = SKBitmap.Decode(photo) ?? throw new InvalidDataException("it is not a valid image");
        // A tiny sprite still gets a pixel each way: 0.4 becomes 1, while 10.7 is cut to 10 below.
        var size = Vector2.Max(Vector2.One, sprite.Size * scale);
        using var painted = whole.Resize(
            new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul),
            new SKSamplingOptions(SKCubicResampler.Mitchell)
        );
        return BakedPicture.Trim(painted, sprite.Pivot * scale);
    }
}
