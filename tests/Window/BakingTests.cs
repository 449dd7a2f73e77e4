/*
 * Tests the steps that bring painted pictures to the screen: packing them on a page, cutting them
 * into quads, ordering the jobs, caching on disk and adding an outline. Most tests need no
 * graphics device, as they check coordinates and bytes directly. The cache and outline tests share
 * the opaque Square, and TestJob lets the queue test decide when a job ends.
 */
namespace Marchwyn.Tests.Window;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Rendering;
using Xunit;

public sealed class BakingTests : IDisposable
{
    /// <summary>
    /// Its offset puts the centre at (0, -10), which the outline test relies on.
    /// </summary>
    private static readonly BakedImage Square = new(
        20,
        20,
        [.. Enumerable.Repeat((byte)255, 20 * 20 * 4)],
        new Vector2(-10, -20)
    );

    private readonly string folder = Directory.CreateTempSubdirectory("pictures").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Pictures_on_a_page_never_overlap_and_waste_little()
    {
        const int Side = 512;
        var numbers = new RandomNumbers(7);
        var packer = new SkylinePacker(Side, Side);
        bool[,] taken = new bool[Side, Side];
        int area = 0;
        while (true)
        {
            int width = numbers.Range(8, 60),
                height = numbers.Range(8, 60);
            // Allocate gives null when a rectangle no longer fits, and the first such refusal ends
            // the loop.
            if (packer.Allocate(width, height) is not var (left, top))
                break;
            for (int x = left; x < left + width; x++)
            for (int y = top; y < top + height; y++)
            {
                // A rectangle that reaches beyond the page fails here too, as the index is then
                // out of range.
                Assert.False(taken[x, y]);
                taken[x, y] = true;
            }
            area += width * height;
        }
        // At the first refusal, at least 196,608 of the 262,144 pixels must be in use.
        Assert.InRange(area, Side * Side * 3 / 4, Side * Side);
    }

    [Theory]
    [InlineData(0.1f, false)]
    [InlineData(4, true)]
    public void A_large_ring_is_drawn_without_its_empty_middle_and_loses_no_pixel(float scale, bool isSplit)
    {
        const int Side = 101;
        var ring = Enumerable
            .Range(0, Side * Side)
            .Select(static i => new Vector2(i % Side, i / Side))
            .Where(static pixel => Vector2.Distance(pixel, new Vector2(50)) is > 44 and < 50.5f)
            .ToList();
        var image = new BakedImage(Side, Side, new byte[Side * Side * 4], default);
        // Sets the alpha byte, the fourth of a pixel, to the lowest value above 0, so even the
        // faintest pixel must be covered.
        ring.ForEach(pixel => image.Pixels[(int)(pixel.Y * Side + pixel.X) * 4 + 3] = 1);
        var (min, max) = (new Vector2(-AtlasPages.QuadMargin), new Vector2(Side + AtlasPages.QuadMargin));
        var region = new AtlasRegion(0, Vector2.Zero, Vector2.One, min, max) { Mesh = SpriteMeshBuilder.Build(image) };
        var list = new DrawList();

        // The two axes carry the scale, so the ring is about 10 units wide at 0.1 and about 400 at
        // 4.
        list.Add(new Sprite("ring", max) { Region = region }, default, new(scale, 0), new(0, scale), color: 1);

        // Converts the corners back to picture coordinates relative to the point. A quad contains
        // the point if its first corner is at or before it and its third lies beyond. Counting one
        // edge and not the other makes a point on a seam belong to one quad, not two.
        int CountQuadsAt(Vector2 point) =>
            list
                .VertexArray.Take(list.QuadCount * 4)
                .Select(vertex => vertex.Position.AsVector2() / scale - point)
                .Chunk(4)
                .Count(static quad => quad is [{ X: <= 0, Y: <= 0 }, _, { X: > 0, Y: > 0 }, _]);
        // filtering spreads a pixel by half its size
        Assert.All(ring, pixel => Assert.Equal(1, CountQuadsAt(pixel - new Vector2(0.45f))));
        // Exactly one quad: none would lose the pixel, and two would blend it twice. For the pixel
        // (50, 0) the points checked are (49.55, -0.45) and (51.45, 1.45).
        Assert.All(ring, pixel => Assert.Equal(1, CountQuadsAt(pixel + new Vector2(1.45f))));
        // When drawn small, the ring stays one quad that covers the middle too.
        Assert.Equal(isSplit ? 0 : 1, CountQuadsAt(new Vector2(50)));
    }

    [Fact]
    public void A_new_screen_has_its_letters_before_a_resized_window_is_drawn_anew()
    {
        using var queue = new BakeQueue();
        var gate = new TaskCompletionSource();
        // These jobs block until the gate opens. If they could take up the whole queue, the letter
        // would never be finished and the wait below would run to its limit.
        for (int i = 0; i < 20; i++)
            queue.Add(new TestJob(gate.Task), BakePriority.Resized);
        var letter = new TestJob(Task.CompletedTask);
        queue.Add(letter, BakePriority.Text);

        queue.Wait(BakePriority.Interface, Patience.Limit);

        Assert.True(queue.TryDequeueFinished(isUrgentOnly: true, out var finished));
        Assert.Same(letter, finished);
        // Releases the blocked jobs before the queue is disposed at the end of the method.
        gate.SetResult();
    }

    [Fact]
    public void What_was_painted_once_is_taken_from_the_disk_until_its_files_break()
    {
        int painted = 0;
        Assert.Equal(Square.Pixels, TakeFromCache().Pixels);
        Assert.Equal(Square.Offset, TakeFromCache().Offset);
        // Each call opens a cache of its own, so the second and third results can only have come
        // from the folder.
        Assert.Equal(1, painted);

        File.WriteAllBytes(Path.Combine(folder, "pictures.pixels"), new byte[5]);
        Assert.Equal(Square.Pixels, TakeFromCache().Pixels);
        Assert.Equal(2, painted);

        // one wrong bit anywhere: a picture of another size, place or colour, or none at all
        foreach (string file in Directory.GetFiles(folder, "pictures.*s*"))
            for (int i = 0; i < new FileInfo(file).Length; i++)
            {
                byte[] whole = File.ReadAllBytes(file),
                    broken = [.. whole];
                // Flips the top bit of one byte. The count of paintings is left open here; what
                // matters is that the result is right.
                broken[i] ^= 0x80;
                File.WriteAllBytes(file, broken);
                var picture = TakeFromCache();
                Assert.Equal((20, 20, Square.Offset), (picture.Width, picture.Height, picture.Offset));
                Assert.Equal(Square.Pixels, picture.Pixels);
                // Restores the bytes read before, so that each pass tests a single wrong bit.
                File.WriteAllBytes(file, whole);
            }

        BakedImage TakeFromCache()
        {
            using var cache = new ImageCache(folder);
            return cache.GetOrCreate(
                1,
                () =>
                {
                    painted++;
                    return Square;
                }
            );
        }
    }

    [Fact]
    public void An_outline_spreads_evenly_around_the_picture()
    {
        var wide = Square.WithFilter(SpriteFilter.Outline, 1);

        Assert.InRange(wide.Width, 28, 30);
        // The outline may widen the picture by 4 to 5 pixels a side, but the centre must stay
        // where it was.
        Assert.Equal(Square.Offset + new Vector2(10), wide.Offset + new Vector2(wide.Width, wide.Height) / 2);
        // Reads two alpha values: the corner must be almost clear, the middle almost opaque.
        Assert.True(wide.Pixels[3] < 40 && wide.Pixels[(wide.Height / 2 * wide.Width + wide.Width / 2) * 4 + 3] > 200);
    }

    private sealed class TestJob(Task work) : BakeJob
    {
        public override void Rasterize() => work.Wait();

        public override void Upload(AtlasPages pages) { }
    }
}
