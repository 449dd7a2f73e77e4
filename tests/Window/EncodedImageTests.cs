namespace Marchwyn.Tests.Window;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Rendering;
using SkiaSharp;
using Xunit;

public sealed class EncodedImageTests
{
    [Theory]
    [InlineData(SKEncodedImageFormat.Png, 400, 200, true)]
    [InlineData(SKEncodedImageFormat.Jpeg, 400, 200, true)]
    [InlineData(SKEncodedImageFormat.Png, 2100, 20, false)] // a small file can unpack to a huge picture
    [InlineData(SKEncodedImageFormat.Webp, 400, 200, false)]
    public void A_strangers_picture_is_shown_when_it_is_one_of_reasonable_size(
        SKEncodedImageFormat format,
        int width,
        int height,
        bool isTaken
    )
    {
        using var picture = new SKBitmap(width, height);
        picture.Erase(SKColors.Red);
        using var file = picture.Encode(format, 90);

        var sprite = EncodedImage.ToSprite("Avatars/rex", file.ToArray());

        Assert.Equal(isTaken, sprite is not null);
        if (sprite is null)
            return;
        Assert.Equal(new Vector2(400, 200), sprite.Size);
        var baked = EncodedImageDecoder.Decode(sprite, sprite.EncodedBytes!, 0.25f); // an encoded image has its bytes
        Assert.Equal((100, 50), (baked.Width, baked.Height));
        Assert.True(baked.Pixels is [> 250, < 5, < 5, 255, ..]);
    }

    [Theory]
    [InlineData(SKEncodedImageFormat.Png)]
    [InlineData(SKEncodedImageFormat.Jpeg)]
    public void A_large_picture_that_claims_a_small_size_is_not_unpacked(SKEncodedImageFormat format)
    {
        using var picture = new SKBitmap(3000, 3000);
        using var encoded = picture.Encode(format, 90);
        byte[] file = encoded.ToArray();
        // a size of 10 x 10 in a part that decoders skip
        if (format == SKEncodedImageFormat.Png)
            file = [.. file[..8], 0, 0, 0, 13, .. "teXt"u8, 0, 0, 0, 10, 0, 0, 0, 10, .. new byte[9], .. file[8..]];
        else
        {
            // the doubled 0xFF is a valid filler, but shifts what seems to be the comment's length
            byte[] comment = new byte[0xFFFD];
            ((byte[])[0xFF, 0xC0, 0, 11, 8, 0, 10, 0, 10]).CopyTo(comment, 0xFEFC);
            file = [0xFF, 0xD8, 0xFF, 0xFF, 0xFE, 0xFF, 0xFF, .. comment, .. file[2..]];
        }

        var sprite = EncodedImage.ToSprite("Avatars/rex", file)!; // as the size that it claims is a good one

        Assert.Equal(new Vector2(10, 10), sprite.Size);
        Assert.Throws<InvalidDataException>(() => EncodedImageDecoder.Decode(sprite, file, 1));
    }
}
