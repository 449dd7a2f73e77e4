/*
 * Checks that units and portraits come out as whole, inked pictures. The theory runs once for each
 * unit name the shared PuppetReader offers and rasterizes all frames of its animations, while the
 * portrait test draws each file into a fixed square and inspects the border. Both read the content
 * folder that ContentLocator finds, so a unit or portrait added there is tested without a change
 * here.
 */
namespace Marchwyn.Tests.Window;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Desktop.Art.Puppets;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Rendering.Puppets;
using SkiaSharp;
using Xunit;

public class PuppetRasterizerTests
{
    private static readonly PuppetReader Units = new(UnitsFolder());

    public static TheoryData<string> Names => [.. Units.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_unit_shows_itself_in_every_animation(string unit)
    {
        var art = new PuppetRasterizer(Units, unit);
        // Two names may lead to the same animation, and Distinct keeps its frames from being drawn
        // twice.
        var frames = art
            .Puppet.Catalog.Names.Select(art.Puppet.Animation)
            .Distinct()
            .SelectMany(animation => Enumerable.Range(0, animation.FrameCount).Select(index => (animation, index)));

        // Several threads may rasterize through the one art object at a time, so Rasterize must
        // bear concurrent calls. The pictures arrive in no fixed order, so the position in a
        // failure message does not tell the frame.
        Assert.All(
            frames.AsParallel().Select(frame => art.Rasterize(frame.animation, frame.index, scale: 1)),
            frame =>
            {
                using var picture = frame.Bitmap;
                Assert.InRange(picture.Pixels.Count(pixel => pixel.Alpha == 255), 200, 40_000);
                Assert.Contains(picture.Pixels, pixel => pixel == SKColor.Parse("#2c2138"));
            }
        );
    }

    [Fact]
    public void Portraits_are_whole_and_inked()
    {
        var files = Directory.GetFiles(Path.Combine(UnitsFolder(), "..", "sprites", "portraits"));

        Assert.NotEmpty(files);
        Assert.All(
            files,
            file =>
            {
                using var picture = new SKBitmap(128, 128);
                using (var canvas = new SKCanvas(picture))
                    OutlinedDrawing.Draw(canvas, SpriteRasterizer.LoadDrawing(file), new Vector2(128, 128));

                var edge = Enumerable.Range(0, 128).SelectMany(at => new[] { (at, 0), (at, 127), (0, at), (127, at) });
                // Even a faint pixel in the outermost rows or columns counts as a cut, so a
                // portrait needs a clear margin of one pixel, outline included.
                Assert.True(
                    edge.All(pixel => picture.GetPixel(pixel.Item1, pixel.Item2).Alpha == 0),
                    $"{Path.GetFileName(file)} is cut off"
                );
                Assert.Contains(picture.Pixels, pixel => pixel == OutlineDrawer.OutlineColor);
            }
        );
    }

    private static string UnitsFolder() => Path.Combine(ContentLocator.Find(), "units");
}
