namespace Marchwyn.Engine.Rendering;

using System.Numerics;
using Marchwyn.Engine.Cameras;

/// <summary>
/// Draws a large, already foreshortened image below everything else. It is split into tiles, so that only the visible
/// ones must be baked immediately.
/// </summary>
public sealed class GroundRenderer : Renderer
{
    private const int TileSize = 1000;

    private Sprite[] tiles = [];
    private float boundsRadius;
    private int nextPrefetch;
    private bool isDrawn;

    public GroundRenderer() => Order = -1000;

    /// <summary>The vector file, below the content folder.</summary>
    public string File { get; set; }

    /// <summary>Shown where a tile isn't baked yet.</summary>
    public Color PlaceholderColor { get; set; } = Color.Hex("#98c850");

    /// <summary>Drawn around the image; without it, the camera's background shows there.</summary>
    public Color? SurroundColor { get; set; }

    /// <summary>Whether some tiles are still to be baked; always false without a window.</summary>
    public bool IsBaking => isDrawn && Array.Exists(tiles, static tile => !tile.Region.IsBaked);

    protected internal override float BoundsRadius => boundsRadius;

    protected internal override void Created()
    {
        tiles = [.. Object.World.Sprites.CreateTiles(File, TileSize)];
        foreach (var tile in tiles)
            boundsRadius = Math.Max(boundsRadius, tile.Pivot.Length() * SpriteRenderer.UnitsPerPixel);
    }

    protected internal override void Destroyed()
    {
        foreach (var tile in tiles)
            tile.Release(Object.World.TextureBaker);
    }

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (view.Baker is null)
            return;
        isDrawn = true;
        var center = view.ToPixels(Object.Position);
        float scale = SpriteRenderer.UnitsPerPixel * view.PixelsPerUnit;
        if (SurroundColor is { } surround)
            FillAround(list, view, center - tiles[0].Pivot * scale, center + tiles[0].Pivot * scale, surround);
        uint white = Color.White.Premultiplied();
        bool allReady = true;
        foreach (var tile in tiles)
        {
            var from = center - tile.Pivot * scale;
            var to = from + tile.Size * scale;
            if (to.X < 0 || to.Y < 0 || from.X > view.PixelSize.X || from.Y > view.PixelSize.Y)
                continue;
            if (view.IsReady(tile))
                list.Add(tile, center, new Vector2(scale, 0), new Vector2(0, scale), white);
            else
            {
                allReady = false;
                Fill(list, view, from, to, PlaceholderColor);
            }
        }
        // prefetch the remaining tiles, one per frame
        if (allReady && nextPrefetch < tiles.Length)
            view.IsReady(tiles[nextPrefetch++]);
    }

    /// <summary>Fills the screen outside a rectangle, and a little inside it so that no seam shows.</summary>
    private static void FillAround(DrawList list, in CameraView view, Vector2 from, Vector2 to, Color color)
    {
        var size = view.PixelSize;
        (from, to) = (from + new Vector2(2), to - new Vector2(2));
        Fill(list, view, Vector2.Zero, size with { X = from.X }, color);
        Fill(list, view, Vector2.Zero, size with { Y = from.Y }, color);
        Fill(list, view, new Vector2(to.X, 0), size, color);
        Fill(list, view, new Vector2(0, to.Y), size, color);
    }

    private static void Fill(DrawList list, in CameraView view, Vector2 from, Vector2 to, Color color)
    {
        if (view.Baker is { } baker && to.X > from.X && to.Y > from.Y)
            list.AddRectangle(baker.White, from, to, color);
    }
}
