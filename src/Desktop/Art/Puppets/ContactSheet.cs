/*
 * Rasterises the chosen animations of a unit and writes them to a PNG file as a grid. Run picks
 * the unit, the animations and the tint, and renders all frames before Draw lays them out. Draw
 * gives all cells one width and each row its own height, and lines the frames up by their pivots,
 * so that movement between frames shows as it would in the game.
 */
namespace Marchwyn.Desktop.Art.Puppets;

using System.Diagnostics;
using Marchwyn.Engine.Rendering.Puppets;
using SkiaSharp;

/// <summary>
/// Renders all frames of a unit on one preview sheet, one animation per row:
/// <c>dotnet run --project src/Desktop -- sheet NAME out.png [scale] [red|green]</c>;
/// <c>NAME/running</c> shows only the animations whose names begin so.
/// </summary>
public static class ContactSheet
{
    private static readonly SKColor Meadow = SKColor.Parse("#98c850");

    public static void Run(string content, string name, string file, float scale, string tintName)
    {
        var tint = tintName switch
        {
            "red" => SKColor.Parse("#ff8b7d"),
            "green" => SKColor.Parse("#8affbc"),
            _ => SKColors.White,
        };

        // "knight/run" gives the unit "knight" and the prefix "run". Without exactly one slash,
        // the whole text is the unit's name, and the empty prefix matches all animations.
        var (unit, prefix) = name.Split('/') is [var first, var second] ? (first, second) : (name, "");
        var rasterizer = new PuppetRasterizer(new PuppetReader(Path.Combine(content, "units")), unit);
        var watch = Stopwatch.StartNew();
        // The lists force the rendering to happen here, so that the stopwatch measures it.
        var rows = rasterizer
            .Puppet.Animations.Where(animation => animation.Name.StartsWith(prefix, StringComparison.Ordinal))
            .Select(animation =>
                Enumerable
                    .Range(0, animation.FrameCount)
                    .Select(frame => rasterizer.Rasterize(animation, frame, scale))
                    .ToList()
            )
            .ToList();
        Console.WriteLine($"{name}: {rows.Sum(row => row.Count)} frames in {watch.ElapsedMilliseconds} ms");

        using var sheet = Draw(rows, tint);
        using var output = File.Create(file);
        sheet.Encode(output, SKEncodedImageFormat.Png, 100);
    }

    private static SKBitmap Draw(List<List<PuppetFrame>> rows, SKColor tint)
    {
        // At least one frame must have been chosen, since Min and Max throw on an empty sequence.
        var frames = rows.SelectMany(row => row).ToList();
        int left = frames.Min(frame => frame.Offset.X),
            right = frames.Max(frame => frame.Offset.X + frame.Bitmap.Width);
        // Two pixels stay free above and below a row. If its frames reach from -80 to 10, Top is
        // -82 and Height is 12 + 82 = 94.
        int Top(List<PuppetFrame> row) => row.Min(frame => frame.Offset.Y) - 2;
        int Height(List<PuppetFrame> row) => row.Max(frame => frame.Offset.Y + frame.Bitmap.Height) + 2 - Top(row);

        var sheet = new SKBitmap((right - left) * rows.Max(row => row.Count), rows.Sum(Height));
        using var canvas = new SKCanvas(sheet);
        canvas.Clear(Meadow);
        // Modulate multiplies each pixel by the tint, so white changes nothing.
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(tint, SKBlendMode.Modulate) };

        int y = 0;
        foreach (var row in rows)
        {
            // Subtracting the common left edge and the row's top puts the pivot at the same point
            // of each cell, however closely a frame was cropped.
            for (int i = 0; i < row.Count; i++)
                canvas.DrawBitmap(
                    row[i].Bitmap,
                    i * (right - left) + row[i].Offset.X - left,
                    y + row[i].Offset.Y - Top(row),
                    SKSamplingOptions.Default,
                    paint
                );
            y += Height(row);
        }
        return sheet;
    }
}
