namespace Marchwyn.Desktop.Art.Baking;

using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Marchwyn.Desktop.Art.Puppets;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Rendering.Puppets;
using Marchwyn.Engine.Runtime;
using SkiaSharp;
using Svg.Skia;

/// <summary>Rasterises any kind of sprite at any scale. Thread-safe.</summary>
internal sealed class SpriteRasterizer(
    SpriteLibrary sprites,
    string contentFolder,
    ImageCache cache,
    ImageCacheKeys keys
)
{
    private readonly string unitFolder = Path.Combine(contentFolder, "units");
    private readonly TileRasterizer tiles = new();
    private readonly ConcurrentDictionary<string, Lazy<PuppetRasterizer>> units = new();
    private readonly ConcurrentDictionary<string, string[]> unitFiles = new();
    private readonly ConcurrentDictionary<string, string[]> spriteFiles = new();

    /// <param name="scale">Image pixels per reference pixel.</param>
    public BakedImage Rasterize(Sprite sprite, float scale)
    {
        try
        {
            if (sprite.IsMissing)
                return RasterizePlaceholder(sprite.Size * scale);
            if (sprite.EncodedBytes is { } bytes)
                return EncodedImageDecoder.Decode(sprite, bytes, scale);
            if (sprites.GetFile(sprite) is not { } file)
                return RasterizeUnit(sprite.Name, scale * sprite.Zoom);
            var key = keys.Compute(
                $"{sprite.Name} {sprite.SourceOffset} {sprite.Size} {sprite.Pivot} {scale}",
                spriteFiles.GetOrAdd(file, GetSpriteFiles)
            );
            return cache.GetOrCreate(
                key,
                () => sprite.File is null ? RasterizeFile(sprite, file, scale) : tiles.Rasterize(sprite, file, scale)
            );
        }
        catch (Exception exception)
        {
            Log.WarnOnce($"sprite '{sprite.Name}' can't be rasterised: {exception.Message}");
            return BakedImage.Empty;
        }
    }

    /// <summary>The file's drawing without its hidden parts, which only variants of it show.</summary>
    internal static XElement LoadDrawing(string file)
    {
        var root = VectorDrawing.Load(Path.GetDirectoryName(file) ?? "", Path.GetFileNameWithoutExtension(file));
        root.Elements().Where(static part => part.Attribute("data-hidden") is not null).Remove();
        return root;
    }

    private static BakedImage RasterizeFile(Sprite sprite, string file, float scale)
    {
        var size = sprite.Size * scale;
        using var bitmap = new SKBitmap(
            new SKImageInfo(
                (int)MathF.Ceiling(size.X),
                (int)MathF.Ceiling(size.Y),
                SKColorType.Rgba8888,
                SKAlphaType.Premul
            )
        );
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        var root = LoadDrawing(file);
        if (OutlinedDrawing.HasContour(root))
            OutlinedDrawing.Draw(canvas, root, size);
        else
            DrawSvg(canvas, root, size);
        canvas.Flush();
        return BakedImage.Trim(bitmap, sprite.Pivot * scale);
    }

    /// <summary>A crossed-out box in debug builds; nothing in release builds.</summary>
    private static BakedImage RasterizePlaceholder(Vector2 size)
    {
#if DEBUG
        using var bitmap = new SKBitmap(
            new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        using var canvas = new SKCanvas(bitmap);
        using var line = new SKPaint
        {
            Color = SKColors.Magenta,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = size.X / 10,
        };
        canvas.DrawRect(0, 0, size.X, size.Y, line);
        canvas.DrawLine(0, 0, size.X, size.Y, line);
        canvas.DrawLine(0, size.Y, size.X, 0, line);
        canvas.Flush();
        return BakedImage.Trim(bitmap, size / 2);
#else
        return BakedImage.Empty;
#endif
    }

    private static void DrawSvg(SKCanvas canvas, XElement root, Vector2 size)
    {
        using var drawing = new SKSvg();
        var picture =
            drawing.FromSvg(root.ToString(SaveOptions.DisableFormatting))
            ?? throw new InvalidDataException("it is not a valid SVG file");
        var bounds = picture.CullRect;
        canvas.Scale(size.X / bounds.Width, size.Y / bounds.Height);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(picture);
    }

    /// <summary>Units' frames are named UNIT/ANIMATION/NUMBER.</summary>
    private BakedImage RasterizeUnit(string name, float scale)
    {
        if (name.Split('/') is not [var unit, var animation, var number])
            throw new FileNotFoundException("there is no such file");
        var key = keys.Compute($"{name} {scale}", unitFiles.GetOrAdd(unit, GetUnitFiles));
        return cache.GetOrCreate(
            key,
            () =>
            {
                var rasterizer = units
                    .GetOrAdd(
                        unit,
                        unitName => new Lazy<PuppetRasterizer>(() =>
                            new PuppetRasterizer(new PuppetReader(unitFolder), unitName)
                        )
                    )
                    .Value;
                var frame = rasterizer.Rasterize(
                    rasterizer.Puppet.Animation(animation),
                    int.Parse(number, CultureInfo.InvariantCulture),
                    scale
                );
                using var bitmap = frame.Bitmap;
                return BakedImage.Trim(bitmap, -new Vector2(frame.Offset.X, frame.Offset.Y));
            }
        );
    }

    /// <summary>The sprite's file and, for a variant, that of its base.</summary>
    private static string[] GetSpriteFiles(string file)
    {
        using var reader = XmlReader.Create(file);
        reader.MoveToContent();
        return reader.GetAttribute("data-like") is { } baseName
            ? [file, Path.Combine(Path.GetDirectoryName(file) ?? "", baseName + ".svg")]
            : [file];
    }

    private string[] GetUnitFiles(string unit) =>
        [
            .. VectorDrawing
                .GetLineage(unitFolder, unit)
                .SelectMany(static file =>
                    Directory.EnumerateFiles(Path.GetDirectoryName(file) ?? "", Path.GetFileName(file) + ".*")
                )
                .Concat(Directory.EnumerateFiles(Path.Combine(unitFolder, "poses")))
                .Order(StringComparer.Ordinal),
        ];
}
