namespace Marchwyn.Desktop.Art.Baking;

using System.Numerics;
using Marchwyn.Desktop.Drawing;
using Marchwyn.Engine.Rendering;

/// <summary>The atlas textures that baked images share, to keep draw calls few.</summary>
internal sealed class AtlasPages(IPainter painter) : IDisposable
{
    /// <summary>
    /// A transparent border around each image, because bilinear filtering reads half a pixel beyond it.
    /// </summary>
    public const int Gutter = 1;

    /// <summary>How much of the gutter the quad includes: beyond half a pixel, filtering shows nothing.</summary>
    public const float QuadMargin = 0.5f;

    private readonly List<ITexture?> textures = [];
    private readonly List<AtlasPage> openPages = [];
    private readonly List<AtlasPage> retiredPages = [];
    private byte[] padded = [];

    private sealed record AtlasPage(PageGroup Group, int Number, SkylinePacker Packer);

    /// <summary>By page number; removed pages are null until their number is reused.</summary>
    public IReadOnlyList<ITexture?> Textures => textures;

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
        texture.SetPixels(x, y, width, height, padded);

        // the margin anti-aliases rotated edges
        var size = new Vector2(texture.Width, texture.Height);
        var corner = new Vector2(x + Gutter - QuadMargin, y + Gutter - QuadMargin);
        var extent = new Vector2(image.Width + 2 * QuadMargin, image.Height + 2 * QuadMargin);
        var from = image.Offset - new Vector2(QuadMargin);
        return new AtlasRegion(page, corner / size, (corner + extent) / size, from / scale, (from + extent) / scale);
    }

    /// <summary>Gives a ground tile a page of its own, because it is large and is freed with its level.</summary>
    public AtlasRegion AddTile(BakedImage image, bool isOpaque, float scale)
    {
        var texture = painter.CreateTexture(image.Width, image.Height);
        texture.IsOpaque = isOpaque;
        texture.SetPixels(0, 0, image.Width, image.Height, image.Pixels);
        int page = Add(texture);
        openPages.Add(new AtlasPage(PageGroup.Ground, page, new SkylinePacker(0, 0)));
        var end = image.Offset + new Vector2(image.Width, image.Height);
        return new AtlasRegion(page, Vector2.Zero, Vector2.One, image.Offset / scale, end / scale);
    }

    /// <summary>Registers a texture that isn't baked, such as a render target, and returns its page number.</summary>
    public int Add(ITexture texture)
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

    /// <summary>
    /// A page's memory is cleared when it is created, so those that are added during play are small. No width is a
    /// power of two: all rows of an image would compete for the same lines of the processor's cache.
    /// </summary>
    private (int Width, int Height) GetPageSize(PageGroup group) =>
        group switch
        {
            PageGroup.Interface when openPages.Exists(page => page.Group == group) => (2032, 512),
            PageGroup.Interface or PageGroup.World => (4080, painter.ScreenSize.Height > 800 ? 4096 : 2048),
            // these lie between soldiers, so sharing a page would save no draw call
            _ => (0, 0),
        };

    private (int Page, int X, int Y) Allocate(PageGroup group, int width, int height)
    {
        foreach (var page in openPages)
            if (page.Group == group && page.Packer.Allocate(width, height) is { } position)
                return (page.Number, position.X, position.Y);
        var size = GetPageSize(group);
        var (pageWidth, pageHeight) = (Math.Max(size.Width, width), Math.Max(size.Height, height));
        var added = new AtlasPage(
            group,
            Add(painter.CreateTexture(pageWidth, pageHeight)),
            new SkylinePacker(pageWidth, pageHeight)
        );
        openPages.Add(added);
        var first = added.Packer.Allocate(width, height)!.Value; // the new page is empty and large enough
        return (added.Number, first.X, first.Y);
    }
}
