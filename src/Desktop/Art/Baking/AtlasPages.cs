namespace Marchwyn.Desktop;

using System.Numerics;
using Marchwyn.Engine;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

/// <summary>The textures that baked pictures share, so that many things are drawn with one call.</summary>
internal sealed class AtlasPages(GraphicsDevice device) : IDisposable
{
    private const int PageSize = 2048;

    /// <summary>A clear edge around each picture: smooth drawing reads half a pixel beyond it.</summary>
    private const int Gutter = 1;

    public const string Interface = "interface";
    public const string Battlefield = "battlefield";

    private readonly List<Texture2D> textures = [];
    private readonly List<(string Group, int Page, SkylinePacker Room)> open = [];

    public IReadOnlyList<Texture2D> Textures => textures;

    /// <summary>What is drawn among each other shares pages.</summary>
    public static string GroupOf(Sprite sprite) =>
        sprite.Name.StartsWith("ui", StringComparison.Ordinal) || sprite.Name.StartsWith("interface", StringComparison.Ordinal)
            ? Interface : Battlefield;

    /// <summary>Puts a picture on a page of its group.</summary>
    /// <param name="scale">The picture's pixels in one pixel of 1920 × 1080.</param>
    public PictureRegion Place(BakedPicture picture, string group, float scale)
    {
        int width = picture.Width + 2 * Gutter, height = picture.Height + 2 * Gutter;
        var (page, x, y) = FindRoom(group, width, height);
        var texture = textures[page];
        byte[] framed = new byte[width * height * 4];
        for (int row = 0; row < picture.Height; row++)
            picture.Pixels.AsSpan(row * picture.Width * 4, picture.Width * 4)
                .CopyTo(framed.AsSpan(((row + Gutter) * width + Gutter) * 4));
        texture.SetData(0, new Rectangle(x, y, width, height), framed, 0, framed.Length);

        // the gutter is drawn too: half of its width gives slanted edges their smoothness
        var size = new System.Numerics.Vector2(texture.Width, texture.Height);
        var corner = new System.Numerics.Vector2(x, y);
        var extent = new System.Numerics.Vector2(width, height);
        return new PictureRegion(page, corner / size, (corner + extent) / size,
            (picture.Corner - new System.Numerics.Vector2(Gutter)) / scale,
            (picture.Corner - new System.Numerics.Vector2(Gutter) + extent) / scale);
    }

    private (int Page, int X, int Y) FindRoom(string group, int width, int height)
    {
        foreach (var candidate in open)
            if (candidate.Group == group && candidate.Room.Take(width, height) is { } place)
                return (candidate.Page, place.X, place.Y);
        var (pageWidth, pageHeight) = (Math.Max(PageSize, width), Math.Max(PageSize, height));
        textures.Add(new Texture2D(device, pageWidth, pageHeight));
        var room = new SkylinePacker(pageWidth, pageHeight);
        open.Add((group, textures.Count - 1, room));
        var first = room.Take(width, height)!.Value; // an empty page at least as large
        return (textures.Count - 1, first.X, first.Y);
    }

    public void Dispose() => textures.ForEach(static texture => texture.Dispose());
}
