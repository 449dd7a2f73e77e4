/*
 * Uses the Linux device /dev/full to check that image baking goes on when a cache file can't be
 * written, and that FaultTolerantWriter swallows a console's write error. The image test first
 * fills a cache in a temporary folder, then swaps one of its files for a link to the device.
 */
namespace Marchwyn.Tests.Window;

using Marchwyn.Desktop;
using Marchwyn.Desktop.Art.Baking;
using Xunit;

/// <summary>What the game writes beside the save may fail, but never harm it.</summary>
public sealed class FullDiskTests : IDisposable
{
    private const string FullDevice = "/dev/full";

    private readonly string folder = Directory.CreateTempSubdirectory("full").FullName;

    public FullDiskTests() =>
        Assert.SkipUnless(OperatingSystem.IsLinux(), "only Linux has a device that is always full");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("pictures.pixels")]
    [InlineData("pictures.list")]
    public void Images_are_baked_when_their_cache_has_no_room(string fullFile)
    {
        var first = new BakedImage(1, 1, [1, 2, 3, 4], default);
        using (var cache = new ImageCache(folder))
            cache.GetOrCreate(1, () => first);
        // The first cache is disposed by now, so the second one opens a folder that has been used
        // before.
        string path = Path.Combine(folder, fullFile);
        File.Delete(path);
        File.CreateSymbolicLink(path, FullDevice);

        using var fullCache = new ImageCache(folder);

        Parallel.For(
            0,
            100,
            i =>
            {
                var image = new BakedImage(1, 1, [(byte)i, 0, 0, 255], default);
                // Keys run from 2 to 101 and so miss the entry stored under 1: the factory has to
                // run, and its own instance must come back.
                Assert.Same(image, fullCache.GetOrCreate((UInt128)(i + 2), () => image));
            }
        );
    }

    [Fact]
    public void A_log_that_cannot_be_written_is_no_error()
    {
        // Without a buffer here, and with AutoFlush below, the error comes up inside WriteLine
        // itself. The bare writer must throw first, or the tolerant one would prove nothing.
        var file = new FileStream(FullDevice, FileMode.Open, FileAccess.Write, FileShare.Write, bufferSize: 0);
        using var console = new StreamWriter(file) { AutoFlush = true };
        Assert.Throws<IOException>(() => console.WriteLine("first picture"));

        new FaultTolerantWriter(console).WriteLine("first picture");
    }
}
