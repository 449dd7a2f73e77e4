/*
 * Paints the frames of each unit's animations and checks that every picture has a plausible number
 * of solid pixels and contains one given colour. The units are read from the content folder, one
 * test case for each.
 */
namespace Marchwyn.Tests.Window;

using Marchwyn.Desktop;
using Marchwyn.Engine;
using SkiaSharp;
using Xunit;

public class PuppetArtTests
{
    private static readonly PuppetReader Units = new(UnitsFolder());

    public static TheoryData<string> Names => [.. Units.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_unit_shows_itself_in_every_animation(string unit)
    {
        var art = new PuppetArt(Units, unit);
        // Several entries may lead to the same animation; Distinct has it painted once.
        var frames = PuppetAnimations.All.Select(art.Puppet.Animation).Distinct()
            .SelectMany(animation => Enumerable.Range(0, animation.FrameCount).Select(index => (animation, index)));

        Assert.All(frames.AsParallel().Select(frame => art.Paint(frame.animation, frame.index, scale: 1)), frame =>
        {
            // Frames are painted in parallel, and each picture is released as soon as it is
            // checked.
            using var picture = frame.Picture;
            Assert.InRange(picture.Pixels.Count(pixel => pixel.Alpha == 255), 200, 40_000);
            Assert.Contains(picture.Pixels, pixel => pixel == SKColor.Parse("#2c2138"));
        });
    }

    private static string UnitsFolder()
    {
        string folder = AppContext.BaseDirectory;
        // Climbs from the program's folder until content/units is found below; above the root
        // GetDirectoryName gives null, which ends the search with the exception.
        while (!Directory.Exists(Path.Combine(folder, "content", "units")))
            folder = Path.GetDirectoryName(folder) ?? throw new DirectoryNotFoundException("content/units");
        return Path.Combine(folder, "content", "units");
    }
}
