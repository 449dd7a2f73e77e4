namespace Marchwyn.Desktop.Art.Baking;

using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Marchwyn.Desktop.Art.Puppets;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Rendering.Puppets;
using Marchwyn.Engine.Runtime;
using SkiaSharp;
using Svg.Skia;

/// <summary>Rasterises any kind of sprite at any scale. Thread-safe.</summary>
internal sealed class SpritePainter(SpriteLibrary sprites, string contentFolder, PictureCache cache, PictureKeys keys)
{
    private readonly string unitFolder = Path.Combine(contentFolder, "units");
    private readonly TilePainter tiles = new();
    private readonly ConcurrentDictionary<string, Lazy<PuppetArt>> units = new();
    private readonly ConcurrentDictionary<string, string[]> unitFiles = new();

    /// <param name="scale">Image pixels per reference pixel.</param>
    public BakedPicture Paint(Sprite sprite, float scale)
    {
        try
        {
            if (sprite.IsMissing)
                return PaintMissing(sprite.Size * scale);
            if (sprite.Photo is { } photo)
                return PhotoPainter.Paint(sprite, photo, scale);
            if (sprites.FileOf(sprite) is not { } file)
                return PaintUnit(sprite.Name, scale * sprite.Zoom);
            var key = keys.Of($"{sprite.Name} {sprite.Corner} {sprite.Size} {sprite.Pivot} {scale}", file);
            return cache.GetOrPaint(
                key,
                () => sprite.File is null ? PaintFile(sprite, file, scale) : tiles.Paint(sprite, file, scale)
            );
        }
        catch (Exception fault)
        {
            Log.WarnOnce($"sprite '{sprite.Name}' can't be rasterised: {fault.Message}");
            return BakedPicture.Nothing;
        }
    }

    private static BakedPicture PaintFile(Sprite sprite, string file, float scale)
    {
        var size = sprite.Size * scale;
        using var whole = new SKBitmap(
            new SKImageInfo(
                (int)MathF.Ceiling(size.X),
                (int)MathF.Ceiling(size.Y),
                SKColorType.Rgba8888,
                SKAlphaType.Premul
            )
        );
        using var canvas = new SKCanvas(whole);
        canvas.Clear(SKColors.Transparent);
        var root = XElement.Load(file);
        if (InkedDrawing.Is(root))
            InkedDrawing.Paint(canvas, root, size);
        else
            PaintPlain(canvas, file, size);
        canvas.Flush();
        return BakedPicture.Trim(whole, sprite.Pivot * scale);
    }

    /// <summary>A crossed-out box in debug builds; nothing in release builds.</summary>
    private static BakedPicture PaintMissing(Vector2 size)
    {
#if DEBUG
        using var whole = new SKBitmap(
            new SKImageInfo((int)size.X, (int)size.Y, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        using var canvas = new SKCanvas(whole);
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
        return BakedPicture.Trim(whole, size / 2);
#else
        return BakedPicture.Nothing;
#endif
    }

    private static void PaintPlain(SKCanvas canvas, string file, Vector2 size)
    {
        using var drawing = new SKSvg();
        var picture = drawing.Load(file) ?? throw new InvalidDataException("it is not a valid SVG file");
        var bounds = picture.CullRect;
        canvas.Scale(size.X / bounds.Width, size.Y / bounds.Height);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(picture);
    }

    /// <summary>Units' frames are named UNIT/ANIMATION/NUMBER.</summary>
    private BakedPicture PaintUnit(string name, float scale)
    {
        if (name.Split('/') is not [var unit, var animation, var number])
            throw new FileNotFoundException("there is no such file");
        var key = keys.Of($"{name} {scale}", unitFiles.GetOrAdd(unit, FilesOf));
        return cache.GetOrPaint(
            key,
            () =>
            {
                var art = units
                    .GetOrAdd(unit, one => new Lazy<PuppetArt>(() => new PuppetArt(new PuppetReader(unitFolder), one)))
                    .Value;
                var frame = art.Paint(
                    art.Puppet.Animation(animation),
                    int.Parse(number, CultureInfo.InvariantCulture),
                    scale
                );
                using var picture = frame.Picture;
                return BakedPicture.Trim(picture, -new Vector2(frame.Offset.X, frame.Offset.Y));
            }
        );
    }

    private string[] FilesOf(string unit) =>
        [
            .. Directory
                .EnumerateFiles(unitFolder, $"{unit}.*")
                .Concat(Directory.EnumerateFiles(Path.Combine(unitFolder, "poses")))
                .Order(StringComparer.Ordinal),
        ];
}
