namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Microsoft.Xna.Framework.Graphics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

/// <summary>The atlas textures that baked images share, to keep draw calls few.</summary>
internal sealed class AtlasPages(GraphicsDevice device) : IDisposable
{
    private const int PageSize = 2048;

    /// <summary>
    /// A transparent border around each image, because bilinear filtering reads half a pixel beyond it.
    /// </summary>
    private const int Gutter = 1;

    private readonly List<Texture2D?> textures = [];
    private readonly List<AtlasPage> openPages = [];
    private readonly List<AtlasPage> retiredPages = [];
    private byte[] padded = [];

    private sealed record AtlasPage(PageGroup Group, int Number, SkylinePacker Packer);

    /// <summary>By page number; removed pages are null until their number is reused.</summary>
    public IReadOnlyList<Texture2D?> Textures => textures;

    /// <summary>Packs an image into a page of its group.</summary>
    /// <param name="scale">Image pixels per reference pixel.</param>
    public AtlasRegion Pack(BakedImage image, PageGroup group, float scale)
    {
        int width = image.Width + 2 * Gutter,
            height = image.Height + 2 * Gutter;
        var (page, x, y) = Allocate(group, width, height);
        var texture = textures[page]!; // open pages have one
        int length = width * height * 4;
        if (padded.Length < length)
            padded = new byte[length];
        padded.AsSpan(0, length).Clear();
        for (int row = 0; row < image.Height; row++)
            image
                .Pixels.AsSpan(row * image.Width * 4, image.Width * 4)
                .CopyTo(padded.AsSpan(((row + Gutter) * width + Gutter) * 4));
        texture.SetData(0, new Rectangle(x, y, width, height), padded, 0, length);

        // the quad includes the gutter, which anti-aliases rotated edges
        var size = new Vector2(texture.Width, texture.Height);
        var (corner, extent) = (new Vector2(x, y), new Vector2(width, height));
        var from = image.Offset - new Vector2(Gutter);
        return new AtlasRegion(page, corner / size, (corner + extent) / size, from / scale, (from + extent) / scale);
    }

    /// <summary>Registers a texture that isn't baked, such as a render target, and returns its page number.</summary>
    public int Add(Texture2D texture)
    {
        int free = textures.IndexOf(null);
        if (free < 0)
        {
            textures.Add(texture);
            return textures.Count - 1;
        }
        textures[free] = texture;
        return free;
    }

    public void Remove(int page)
    {
        textures[page]?.Dispose();
        textures[page] = null;
    }

    /// <summary>Disposes a page with all its images.</summary>
    public void RemovePage(int page)
    {
        openPages.RemoveAll(candidate => candidate.Number == page);
        retiredPages.RemoveAll(candidate => candidate.Number == page);
        Remove(page);
    }

    /// <summary>
    /// Packs new images into new pages from now on; the old pages stay until <see cref="RemoveRetired"/>.
    /// </summary>
    public void RetireAll()
    {
        retiredPages.AddRange(openPages);
        openPages.Clear();
    }

    public void RemoveRetired()
    {
        retiredPages.ForEach(page => Remove(page.Number));
        retiredPages.Clear();
    }

    public void Dispose() => textures.ForEach(static texture => texture?.Dispose());

    private (int Page, int X, int Y) Allocate(PageGroup group, int width, int height)
    {
        foreach (var page in openPages)
            if (page.Group == group && page.Packer.Allocate(width, height) is { } position)
                return (page.Number, position.X, position.Y);
        // ground tiles are large and are freed with their level, so each gets its own page
        int minSize = group switch
        {
            PageGroup.Ground => 0,
            PageGroup.Interface => PageSize,
            _ => 2 * PageSize,
        };
        var (pageWidth, pageHeight) = (Math.Max(minSize, width), Math.Max(minSize, height));
        var added = new AtlasPage(
            group,
            Add(new Texture2D(device, pageWidth, pageHeight)),
            new SkylinePacker(pageWidth, pageHeight)
        );
        openPages.Add(added);
        var first = added.Packer.Allocate(width, height)!.Value; // the new page is empty and large enough
        return (added.Number, first.X, first.Y);
    }
}
