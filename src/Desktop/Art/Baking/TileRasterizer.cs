namespace Marchwyn.Desktop.Art.Baking;

using System.Collections.Concurrent;
using System.Numerics;
using Marchwyn.Engine.Rendering;
using SkiaSharp;
using Svg.Skia;

/// <summary>Rasterises the tiles of images that are too large for one texture. Thread-safe.</summary>
internal sealed class TileRasterizer
{
    /// <summary>Tiles overlap by this many pixels, so that filtering shows no seams.</summary>
    private const int Overlap = 1;

    // cached: parsing a whole ground takes longer than rasterising one tile
    private readonly ConcurrentDictionary<string, Lazy<SKPicture>> drawings = new();

    public BakedImage Rasterize(Sprite tile, string file, float scale)
    {
        var drawing = drawings.GetOrAdd(file, static name => new Lazy<SKPicture>(() => Read(name))).Value;
        // align all tiles to the pixel grid of the whole image
        var corner = tile.SourceOffset * scale;
        var end = (tile.SourceOffset + tile.Size) * scale;
        int left = (int)MathF.Floor(corner.X) - Overlap,
            top = (int)MathF.Floor(corner.Y) - Overlap;
        int width = (int)MathF.Ceiling(end.X) + Overlap - left,
            height = (int)MathF.Ceiling(end.Y) + Overlap - top;
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-left, -top);
        canvas.Scale(scale);
        canvas.DrawPicture(drawing);
        canvas.Flush();
        return new BakedImage(
            width,
            height,
            bitmap.GetPixelSpan().ToArray(),
            new Vector2(left, top) - (tile.SourceOffset + tile.Pivot) * scale
        );
    }

    private static SKPicture Read(string file) =>
        new SKSvg().Load(file) ?? throw new InvalidDataException($"{file} is not a valid SVG file");
}
