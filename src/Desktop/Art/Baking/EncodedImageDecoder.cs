namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using SkiaSharp;

/// <summary>Decodes an external PNG or JPEG and resizes it.</summary>
internal static class EncodedImageDecoder
{
    public static BakedImage Decode(Sprite sprite, byte[] bytes, float scale)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("it is not a valid image");
        // a file can show another size where the sprite's is read than where the decoder finds it
        if (Math.Max(codec.Info.Width, codec.Info.Height) > EncodedImage.MaxSide)
            throw new InvalidDataException("it is too large");
        using var decoded = SKBitmap.Decode(codec) ?? throw new InvalidDataException("it is not a valid image");
        var size = Vector2.Max(Vector2.One, sprite.Size * scale);
        using var resized = decoded.Resize(
            new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul),
            new SKSamplingOptions(SKCubicResampler.Mitchell)
        );
        return BakedImage.Trim(resized, sprite.Pivot * scale);
    }
}
