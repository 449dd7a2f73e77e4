namespace Marchwyn.Desktop;

using System.Numerics;
using Marchwyn.Engine;
using SkiaSharp;
using Svg.Skia;

/// <summary>Paints whatever the game can ask for by name, at any size. Used by several threads at once.</summary>
internal sealed class SpritePainter(SpriteLibrary sprites, string contentFolder)
{
    private readonly TilePainter tiles = new();
    private readonly PuppetReader puppets = new(Path.Combine(contentFolder, "units"));
    private readonly Dictionary<string, PuppetArt> units = [];

    public BakedPicture Paint(Sprite sprite, float scale)
    {
        try
        {
            if (sprite.File is { } large)
                return tiles.Paint(sprite, large, scale);
            return sprites.FileOf(sprite) is { } file ? PaintFile(sprite, file, scale) : PaintUnit(sprite.Name, scale);
        }
        catch (Exception fault)
        {
            Log.WarnOnce($"sprite '{sprite.Name}' can't be painted: {fault.Message}");
            return BakedPicture.Nothing;
        }
    }

    private static BakedPicture PaintFile(Sprite sprite, string file, float scale)
    {
        using var drawing = new SKSvg();
        var picture = drawing.Load(file) ?? throw new InvalidDataException("it is no drawing");
        var bounds = picture.CullRect;
        var size = sprite.Size * scale;
        using var whole = new SKBitmap(new SKImageInfo(
            (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(whole);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(size.X / bounds.Width, size.Y / bounds.Height);
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPicture(picture);
        canvas.Flush();
        return BakedPicture.Trim(whole, sprite.Pivot * scale);
    }

    private BakedPicture PaintUnit(string name, float scale)
    {
        if (name.Split('/') is not [var unit, var animation, var index])
            throw new FileNotFoundException("there is no such file");
        PuppetArt? art;
        lock (units)
            if (!units.TryGetValue(unit, out art))
                units[unit] = art = new PuppetArt(puppets, unit);
        var frame = art.Paint(art.Puppet.Animations.First(known => known.Name == animation), int.Parse(index), scale);
        using var picture = frame.Picture;
        return BakedPicture.Trim(picture, -new Vector2(frame.Offset.X, frame.Offset.Y));
    }
}
