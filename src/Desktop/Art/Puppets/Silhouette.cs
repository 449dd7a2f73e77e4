/*
 * Walks through a picture's recorded commands without painting them and unites the areas that its
 * paths would cover. Along the way it keeps the current matrix and clip state, as a canvas would.
 * The result leaves out shading, translucent paint and strokes in the outline colour, so that
 * outlines can be drawn around the solid shape alone.
 */
namespace Marchwyn.Desktop.Art.Puppets;

using ShimSkiaSharp;
using Svg.Skia;
using SKMatrix = SkiaSharp.SKMatrix;
using SKPath = SkiaSharp.SKPath;
using SKPathOp = SkiaSharp.SKPathOp;

/// <summary>Computes the union of everything that a drawing paints.</summary>
internal static class Silhouette
{
    public static SKPath Create(SkiaModel skia, SKPicture picture)
    {
        using var shape = new SKPath.OpBuilder();
        var matrix = SKMatrix.Identity;
        // Once a clip is set, paths are ignored until the state from before it is restored; the
        // clip's own shape is not worked out.
        bool clipped = false;
        var savedStates = new Stack<(SKMatrix Matrix, bool Clipped)>();

        foreach (var command in picture.Commands ?? [])
        {
            switch (command)
            {
                // A restore ends either kind of save, so both must push, or Pop would return the
                // wrong state.
                case SaveCanvasCommand or SaveLayerCanvasCommand:
                    savedStates.Push((matrix, clipped));
                    break;
                case RestoreCanvasCommand:
                    (matrix, clipped) = savedStates.Pop();
                    break;
                case SetMatrixCanvasCommand set:
                    // The command holds the total matrix, so it replaces the current one and isn't
                    // multiplied with it.
                    matrix = skia.ToSKMatrix(set.TotalMatrix);
                    break;
                case ClipPathCanvasCommand:
                    clipped = true;
                    break;
                // Only paths count, not text or images. A fill in the outline colour still counts,
                // as does a paint without a colour; alpha must be at least 128.
                case DrawPathCanvasCommand { Path: { } path, Paint: { } paint }
                    when !clipped && !Shading.IsShading(command.SourceElementId) && IsPartOfSilhouette(skia, paint):
                    shape.Add(GetPaintedArea(skia, path, paint, matrix), SKPathOp.Union);
                    break;
            }
        }

        var result = new SKPath();
        shape.Resolve(result);
        return result;
    }

    /// <summary>Excludes outline strokes, and translucent paint, which only shades other shapes.</summary>
    private static bool IsPartOfSilhouette(SkiaModel skia, SKPaint paint) =>
        paint.Color is not { } color
        || color.Alpha > 127
            && (paint.Style == SKPaintStyle.Fill || skia.ToSKColor(color) != OutlineDrawer.OutlineColor);

    /// <summary>
    /// For strokes, GetFillPath gives the area that the stroke covers. The matrix is applied
    /// afterwards, so that the stroke's width is scaled along with the shape.
    /// </summary>
    private static SKPath GetPaintedArea(SkiaModel skia, ShimSkiaSharp.SKPath path, SKPaint paint, SKMatrix matrix)
    {
        using var skiaPaint = skia.ToSKPaint(paint)!; // null only for a null paint
        var outline = skia.ToSKPath(path);
        var painted = paint.Style == SKPaintStyle.Fill ? outline : skiaPaint.GetFillPath(outline)!;
        painted.Transform(matrix);
        return painted;
    }
}
