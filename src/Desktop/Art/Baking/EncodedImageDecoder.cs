namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>Decodes an external PNG or JPEG and resizes it.</summary>
internal static class EncodedImageDecoder
{
    public static BakedImage Decode(Sprite sprite, byte[] bytes, float scale)
    {
        using var decoded = SKBitmap.Decode(bytes) ?? throw new InvalidDataException("it is not a valid image");
        var size = Vector2.Max(Vector2.One, sprite.Size * scale);
        using var resized = decoded.Resize(
            new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul),
            new SKSamplingOptions(SKCubicResampler.Mitchell)
        );
        return BakedImage.Trim(resized, sprite.Pivot * scale);
    }
}
