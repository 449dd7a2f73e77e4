namespace Marchwyn.Desktop.Drawing;

using Marchwyn.Engine.Rendering;

/// <summary>Draws lists of quads into pictures in memory, a tile of the picture on each processor.</summary>
internal sealed class TileRenderer : IDisposable
{
    /// <summary>In whole groups of pixels, because two threads must not share one.</summary>
    private const int TileWidth = 512,
        TileHeight = 32;

    private const int MaxThreads = 16;

    private readonly WorkerTeam team;
    private readonly QuadRasterizer[] rasterizers;
    private readonly Action<int, int> drawTile;
    private Tile[] tiles = [];

    // what is being drawn
    private PixelTexture target;
    private DrawList list;
    private IReadOnlyList<ITexture?> pages;
    private float scale;
    private uint background;
    private WindowSurface? surface;

    public TileRenderer()
    {
        int threads = Math.Min(System.Environment.ProcessorCount, MaxThreads);
        team = new WorkerTeam(threads);
        rasterizers = [.. Enumerable.Range(0, threads).Select(static _ => new QuadRasterizer())];
        drawTile = DrawTile;
    }

    /// <summary>Clears a picture and draws a list into it.</summary>
    /// <param name="scale">The picture's pixels per pixel of the list.</param>
    /// <param name="background">In the picture's byte order.</param>
    /// <param name="surface">Gets each finished tile, too.</param>
    public void Draw(
        PixelTexture target,
        DrawList list,
        IReadOnlyList<ITexture?> pages,
        float scale,
        uint background = 0,
        WindowSurface? surface = null
    )
    {
        (this.target, this.list, this.pages) = (target, list, pages);
        (this.scale, this.background, this.surface) = (scale, background, surface);
        FillTiles();
        team.Run(CountTiles(target.Width, TileWidth) * CountTiles(target.Height, TileHeight), drawTile);
    }

    public void Dispose()
    {
        team.Dispose();
        Array.ForEach(rasterizers, static rasterizer => rasterizer.Dispose());
    }

    private static int CountTiles(int size, int tileSize) => (size + tileSize - 1) / tileSize;

    /// <summary>Finds the quads of each tile, in their order.</summary>
    private void FillTiles()
    {
        int columns = CountTiles(target.Width, TileWidth),
            count = columns * CountTiles(target.Height, TileHeight);
        if (tiles.Length < count)
            tiles = [.. Enumerable.Range(0, count).Select(static _ => new Tile())];
        Array.ForEach(tiles, static tile => tile.Count = 0);
        var all = new PixelBox(0, 0, target.Width, target.Height);
        for (int number = 0; number < list.Batches.Count; number++)
        {
            var batch = list.Batches[number];
            var clip = batch.Clip is { } box ? all.Intersect(PixelBox.Scaled(box, scale)) : all;
            for (int i = batch.FirstQuad; i < batch.FirstQuad + batch.QuadCount; i++)
            {
                var touched = clip.Intersect(PixelBox.Around(list.Vertices.Slice(i * 4, 4), scale));
                if (touched.IsEmpty)
                    continue;
                for (int row = touched.Top / TileHeight; row <= (touched.Bottom - 1) / TileHeight; row++)
                for (int column = touched.Left / TileWidth; column <= (touched.Right - 1) / TileWidth; column++)
                    tiles[row * columns + column].Add(new TouchingQuad(i, batch.Page, touched));
            }
        }
    }

    private void DrawTile(int number, int thread)
    {
        int columns = CountTiles(target.Width, TileWidth);
        int left = number % columns * TileWidth,
            top = number / columns * TileHeight;
        var tile = new PixelBox(
            left,
            top,
            Math.Min(left + TileWidth, target.Width),
            Math.Min(top + TileHeight, target.Height)
        );
        target.Clear(tile, background);
        Span<Vertex> corners = stackalloc Vertex[4];
        foreach (var (quad, page, box) in tiles[number].Quads)
        {
            if (pages[page] is not PixelTexture texture)
                continue;
            list.Vertices.Slice(quad * 4, 4).CopyTo(corners);
            foreach (ref var corner in corners)
            {
                corner.Position *= scale;
                corner.Color = PixelTexture.Swap(corner.Color);
            }
            rasterizers[thread].Draw(target, texture, corners, tile.Intersect(box));
        }
        surface?.Copy(target, tile);
    }

    /// <summary>A quad of the list, and the pixels that it can touch.</summary>
    private readonly record struct TouchingQuad(int Quad, int Page, PixelBox Box);

    /// <summary>Not a list: the runtime compiles the generic code of one anew at each start, slowly at first.</summary>
    private sealed class Tile
    {
        private TouchingQuad[] quads = new TouchingQuad[256];

        public int Count { get; set; }

        public ReadOnlySpan<TouchingQuad> Quads => quads.AsSpan(0, Count);

        public void Add(in TouchingQuad quad)
        {
            if (Count == quads.Length)
                Array.Resize(ref quads, 2 * Count);
            quads[Count++] = quad;
        }
    }
}
