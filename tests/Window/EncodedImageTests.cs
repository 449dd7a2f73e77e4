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
}
