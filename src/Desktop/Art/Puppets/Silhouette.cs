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
                // what is clipped or half transparent is light and shade on shapes that count themselves
                case DrawPathCanvasCommand { Path: { } path, Paint: { } paint } when !clipped && (paint.Color?.Alpha ?? 255) > 127:
                    shape.Add(Painted(svg.SkiaModel, path, paint, matrix), SKPathOp.Union);
                    break;
            }
        }

        var result = new SKPath();
        shape.Resolve(result);
        result.Transform(SKMatrix.CreateTranslation(-PartRecorder.Margin, -PartRecorder.Margin));
        return result;
    }

    private static SKPath Painted(SkiaModel skia, ShimSkiaSharp.SKPath path, SKPaint paint, SKMatrix matrix)
    {
        using var skiaPaint = skia.ToSKPaint(paint)!; // there is a paint, so there is its copy
        var outline = skia.ToSKPath(path);
        var painted = paint.Style == SKPaintStyle.Fill ? outline : skiaPaint.GetFillPath(outline)!;
        painted.Transform(matrix);
        return painted;
    }
}
