/*
 * Turns one frame of a puppet's animation into a closely cropped bitmap. The constructor reads the
 * puppet and records its parts once; Rasterize then poses the parts, measures their transformed
 * silhouettes and has OutlineDrawer paint them. The result carries the offset that places the
 * bitmap relative to the pivot.
 */
namespace Marchwyn.Desktop.Art.Puppets;

using System.Numerics;
using Marchwyn.Engine.Rendering.Puppets;
using SkiaSharp;

/// <summary>Rasterises the frames of one unit at any scale. Thread-safe.</summary>
public sealed class PuppetRasterizer
{
    private const float ContourWidth = 3.6f,
        LineWidth = 1.5f;

    /// <summary>
    /// Filled in the constructor and only read afterwards, so calls of Rasterize can share it.
    /// </summary>
    private readonly Dictionary<string, RecordedPart> parts;

    public PuppetRasterizer(PuppetReader reader, string name)
    {
        Puppet = reader.Read(name);
        parts = PartRecorder.Record(reader.LoadDrawing(name));
    }

    public Puppet Puppet { get; }

    /// <param name="scale">Screen pixels per reference pixel.</param>
    public PuppetFrame Rasterize(PuppetAnimation animation, int frame, float scale)
    {
        float pixelsPerUnit = Puppet.Metrics.PixelsPerUnit * scale;
        // Matrix3x2 applies the left factor first: the part is posed in the puppet's units, then
        // everything, including its position, is scaled to pixels.
        var placed = Puppet
            .Arrange(animation, frame)
            .Select(part =>
                (Part: parts[part.Part.Name], Matrix: ToSkia(part.Transform * Matrix3x2.CreateScale(pixelsPerUnit)))
            )
            .ToList();

        var shapes = placed.Select(part => Transformed(part.Part.Shape, part.Matrix)).ToList();
        var bounds = Bounds(shapes, ContourWidth * pixelsPerUnit);

        var bitmap = new SKBitmap(
            new SKImageInfo(bounds.Width, bounds.Height, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            // Moves the corner of the bounds to the bitmap's origin. With bounds from (-30, -80),
            // the pivot lands on pixel (30, 80), and the frame's offset is (-30, -80).
            canvas.Translate(-bounds.Left, -bounds.Top);
            OutlineDrawer.Draw(canvas, placed, shapes, ContourWidth * pixelsPerUnit, LineWidth * pixelsPerUnit);
        }
        // These are this call's transformed copies; the recorded shapes are needed for the next
        // frame.
        shapes.ForEach(shape => shape.Dispose());
        return new PuppetFrame(bitmap, bounds.Location);
    }

    private static SKPath Transformed(SKPath path, SKMatrix matrix)
    {
        var result = new SKPath();
        path.Transform(matrix, result);
        return result;
    }

    /// <summary>
    /// Needs at least one shape, since Aggregate has no start value. A contour 3.6 pixels wide adds
    /// 9.2 on each side, and the result is rounded outwards so that no edge is cut.
    /// </summary>
    private static SKRectI Bounds(List<SKPath> shapes, float contour)
    {
        var all = shapes.Select(shape => shape.Bounds).Aggregate(SKRect.Union);
        // blurred parts such as smoke extend slightly beyond their silhouettes
        all.Inflate(2 * contour + 2, 2 * contour + 2);
        return SKRectI.Ceiling(all, true);
    }

    /// <summary>
    /// Matrix3x2 keeps the translation in its third row, SKMatrix in its third column, so M21 and
    /// M12 change places.
    /// </summary>
    private static SKMatrix ToSkia(Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
