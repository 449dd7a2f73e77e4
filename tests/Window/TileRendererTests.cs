/*
 * Draws quads with TileRenderer into a small target and checks the pixels. Each test fills the
 * shared list, calls Draw once and reads the target back as one uint per pixel, with alpha in the
 * highest byte. The white texture shows the bare vertex colour, while the noise sprite reveals a
 * pixel that is misplaced or blended.
 */
namespace Marchwyn.Tests.Window;

using System.Numerics;
using System.Runtime.InteropServices;
using Marchwyn.Desktop.Drawing;
using Marchwyn.Engine.Rendering;
using Xunit;

public sealed class TileRendererTests : IDisposable
{
    private const int Width = 1100,
        Height = 70;

    private const uint White = uint.MaxValue,
        HalfWhite = 0x80808080;

    private readonly DrawList list = new();
    private readonly TileRenderer renderer = new();
    private readonly PixelTexture target = new(Width, Height);
    private readonly PixelTexture white = new(4, 4);
    private readonly PixelTexture sprite = new(40, 30);
    private readonly uint[] spritePixels = new uint[40 * 30];

    public TileRendererTests()
    {
        white.Clear(new PixelBox(0, 0, 4, 4), White);
        // opaque noise with a transparent border
        var numbers = new Random(7);
        // The loops leave out a border of one pixel, which stays zero, so 38 by 28 pixels are
        // opaque. The fixed seed gives the same noise in each run.
        for (int y = 1; y < 29; y++)
        for (int x = 1; x < 39; x++)
            spritePixels[y * 40 + x] = (uint)numbers.Next() | 0xff000000;
        sprite.SetPixels(0, 0, 40, 30, MemoryMarshal.AsBytes(spritePixels.AsSpan()).ToArray());
    }

    public void Dispose()
    {
        renderer.Dispose();
        Array.ForEach([target, white, sprite], static texture => texture.Dispose());
    }

    [Fact]
    public void Turned_neighbours_leave_no_gap_and_never_cover_a_pixel_twice()
    {
        var middle = new Vector2(35.3f, 34.6f);
        // The first two corners coincide, so each quad is a wedge of 15 degrees, and neighbours
        // share an edge from the middle to the rim.
        for (int i = 0; i < 24; i++)
            list.Add(0, middle, middle, GetRim(i), GetRim(i + 1), default, default, HalfWhite);
        uint[] pixels = Draw(white);
        // The square from 5 to 64 lies well inside the fan: its farthest corner is about 42 from
        // the middle, the rim almost 60. A gap would leave 0 here, and a second layer would give
        // about 0xc0 per channel in place of 0x80.
        for (int y = 5; y < 65; y++)
            Assert.All(pixels[(y * Width + 5)..(y * Width + 65)], static pixel => Assert.Equal(HalfWhite, pixel));

        Vector2 GetRim(int i)
        {
            // The remainder makes the point after the last equal to the first to the bit, so the
            // fan closes without a rounding seam.
            var (sine, cosine) = MathF.SinCos(i % 24 * MathF.Tau / 24);
            return middle + new Vector2(cosine, sine) * 60;
        }
    }

    [Fact]
    public void A_sprite_at_its_own_size_keeps_each_pixel_also_mirrored()
    {
        AddSprite(new Vector2(10, 5), Vector2.UnitX, Vector2.UnitY);
        // With right pointing left, the sprite covers x from 490 to 529, and its column 0 lands on
        // 529.
        AddSprite(new Vector2(530, 5), -Vector2.UnitX, Vector2.UnitY);
        uint[] pixels = Draw(sprite);
        for (int i = 0; i < spritePixels.Length; i++)
        {
            // For example, i = 85 is row 2, column 5 of the sprite, expected at y = 7 and at x =
            // 15 and x = 524.
            int row = (5 + i / 40) * Width;
            Assert.Equal(spritePixels[i], pixels[row + 10 + i % 40]);
            Assert.Equal(spritePixels[i], pixels[row + 529 - i % 40]);
        }
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, 0)]
    [InlineData(1.3f, 0)]
    [InlineData(0.7f, 0)]
    [InlineData(1, 0.3f)]
    public void A_sprite_looks_the_same_across_tiles_as_within_one(float scale, float turn)
    {
        var (sine, cosine) = MathF.SinCos(turn);
        var right = new Vector2(cosine, sine) * scale;
        var down = new Vector2(-sine, cosine);
        AddSprite(new Vector2(100.25f, 14.5f), right, down);
        // The second sprite lies exactly 410 pixels further on. The fraction .25 is the same, so
        // both must match pixel by pixel but for small rounding in each channel.
        AddSprite(new Vector2(510.25f, 14.5f), right, down);
        uint[] pixels = Draw(sprite);
        int drawn = 0;
        for (int y = 0; y < Height; y++)
        for (int x = 40; x < 170; x++)
        {
            uint within = pixels[y * Width + x],
                across = pixels[y * Width + x + 410];
            drawn += within == 0 ? 0 : 1;
            for (int shift = 0; shift < 32; shift += 8)
                Assert.InRange((int)(across >> shift & 255) - (int)(within >> shift & 255), -3, 3);
        }
        // This guards against comparing two empty areas. Only the width is scaled, so the area
        // grows with the scale: at 1.3 between about 1383 and 1747 pixels.
        Assert.InRange(drawn, 38 * 28 * Math.Abs(scale), 42 * 32 * Math.Abs(scale));
    }

    [Fact]
    public void Light_adds_up_to_white_and_clips_hold()
    {
        list.SetClip(new ClipRect(20, 10, 5, 5));
        // Alpha 0 adds light without covering what is below. Three times 0x80 is 384, which must
        // stop at 255 and not wrap around.
        for (int i = 0; i < 3; i++)
            list.Add(0, default, new(50, 0), new(50, 50), new(0, 50), default, default, 0x00808080);
        uint[] pixels = Draw(white);
        Assert.Equal(25, pixels.Count(static pixel => pixel == 0x00ffffff));
        Assert.Equal(0x00ffffffu, pixels[10 * Width + 20]);
        // As many pixels are lit as are white, so nothing was drawn outside the 5 by 5 clip.
        Assert.Equal(25, pixels.Count(static pixel => pixel != 0));
    }

    [Fact]
    public void Corners_without_a_place_break_nothing()
    {
        float[] odd = [float.NaN, float.PositiveInfinity, float.NegativeInfinity, 1e30f, -1e30f, 0, 20];
        foreach (float x in odd)
        foreach (float y in odd)
        {
            list.Add(0, new(x, y), new(30, 0), new(30, 30), new(0, 30), default, Vector2.One, White);
            list.Add(0, new(x, y), new(30, y), new(30, 30), new(x, 30), default, Vector2.One, White);
            list.Add(0, default, new(30, 0), new(30, 30), new(0, 30), new(x, y), Vector2.One, White);
            // in some rows it lies all beside the right tiles
            list.Add(0, new(800, 0), new(1000, 0), new(x, 60), new(x, 65), default, Vector2.One, White);
        }
        // There is no assertion on the pixels: the test passes if drawing returns without an
        // exception.
        Draw(sprite);
    }

    private void AddSprite(Vector2 corner, Vector2 right, Vector2 down) =>
        list.Add(
            0,
            corner,
            corner + right * 40,
            corner + right * 40 + down * 30,
            corner + down * 30,
            default,
            Vector2.One,
            White
        );

    private uint[] Draw(PixelTexture texture)
    {
        renderer.Draw(target, list, [texture], 1);
        return MemoryMarshal.Cast<byte, uint>(target.GetPixels().AsSpan()).ToArray();
    }
}
