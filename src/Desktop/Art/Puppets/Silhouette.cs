namespace Marchwyn.Desktop;

using ShimSkiaSharp;
using Svg.Skia;
using SKMatrix = SkiaSharp.SKMatrix;
using SKPath = SkiaSharp.SKPath;
using SKPathOp = SkiaSharp.SKPathOp;

/// <summary>The outline of everything that a drawing paints, as one shape.</summary>
internal static class Silhouette
{
    public static SKPath Of(SKSvg svg)
    {
        using var shape = new SKPath.OpBuilder();
        var matrix = SKMatrix.Identity;
        bool clipped = false;
        var outer = new Stack<(SKMatrix Matrix, bool Clipped)>();

        foreach (var command in svg.Model?.Commands ?? [])
        {
            switch (command)
            {
                case SaveCanvasCommand or SaveLayerCanvasCommand:
                    outer.Push((matrix, clipped));
                    break;
                case RestoreCanvasCommand:
                    (matrix, clipped) = outer.Pop();
                    break;
                case SetMatrixCanvasCommand set:
                    matrix = svg.SkiaModel.ToSKMatrix(set.TotalMatrix);
                    break;
                case ClipPathCanvasCommand:
                    clipped = true;
                    break;
                case DrawPathCanvasCommand { Path: { } path, Paint: { } paint } when !clipped && Counts(svg.SkiaModel, paint):
                    shape.Add(Painted(svg.SkiaModel, path, paint, matrix), SKPathOp.Union);
                    break;
            }
        }

        var result = new SKPath();
        shape.Resolve(result);
        result.Transform(SKMatrix.CreateTranslation(-PartRecorder.Margin, -PartRecorder.Margin));
        return result;
    }

    /// <summary>Ink lines are outlines themselves; what is half transparent is light and shade on other shapes.</summary>
    private static bool Counts(SkiaModel skia, SKPaint paint) =>
        paint.Color is not { } colour
        || colour.Alpha > 127 && (paint.Style == SKPaintStyle.Fill || skia.ToSKColor(colour) != PuppetArt.Ink);

    private static SKPath Painted(SkiaModel skia, ShimSkiaSharp.SKPath path, SKPaint paint, SKMatrix matrix)
    {
        using var skiaPaint = skia.ToSKPaint(paint)!; // there is a paint, so there is its copy
        var outline = skia.ToSKPath(path);
        var painted = paint.Style == SKPaintStyle.Fill ? outline : skiaPaint.GetFillPath(outline)!;
        painted.Transform(matrix);
        return painted;
    }
}
