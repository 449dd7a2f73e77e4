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
    private float reach;
    private int nextAhead;

    public GroundRenderer() => Order = -1000;

    /// <summary>The vector file, below the content folder.</summary>
    public string Picture { get; set; }

    /// <summary>Shown where a tile isn't baked yet.</summary>
    public Color Plain { get; set; } = Color.Hex("#98c850");

    protected internal override float Reach => reach;

    protected internal override void Created()
    {
        tiles = [.. Object.World.Sprites.Tiles(Picture, TileSize)];
        foreach (var tile in tiles)
            reach = Math.Max(reach, tile.Pivot.Length() * SpriteRenderer.UnitsPerPixel);
    }

    protected internal override void Destroyed()
    {
        foreach (var tile in tiles)
            tile.Drop(Object.World.PictureHost);
    }

    protected internal override void Draw(DrawList list, in CameraView view)
    {
        if (view.Host is not { } host)
            return;
        var middle = view.ToPixels(Object.Position);
        float scale = SpriteRenderer.UnitsPerPixel * view.PixelsPerUnit;
        uint white = Color.White.Premultiplied();
        bool allReady = true;
        foreach (var tile in tiles)
        {
            var from = middle - tile.Pivot * scale;
            var to = from + tile.Size * scale;
            if (to.X < 0 || to.Y < 0 || from.X > view.Pixels.X || from.Y > view.Pixels.Y)
                continue;
            if (view.IsReady(tile))
                list.Add(tile, middle, new Vector2(scale, 0), new Vector2(0, scale), white);
            else
            {
                allReady = false;
                list.Add(
                    host.White.Page,
                    from,
                    new Vector2(to.X, from.Y),
                    to,
                    new Vector2(from.X, to.Y),
                    host.White.UvMin,
                    host.White.UvMax,
                    Plain.Premultiplied()
                );
            }
        }
        // prefetch the remaining tiles, one per frame
        if (allReady && nextAhead < tiles.Length)
            view.IsReady(tiles[nextAhead++]);
    }
}
