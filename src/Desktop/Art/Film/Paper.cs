/*
 * Draws textured quads on the CPU into one array of pixels. The public Draw clears that array and
 * walks the batches in list order, so later quads cover earlier ones. For each quad, the private
 * Draw finds the covered pixels, and Sample and At fetch a smoothed colour from the batch's page
 * to blend over what is there.
 */
namespace Marchwyn.Desktop.Art.Film;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Rendering;

/// <summary>Renders a draw list in software: slow, but with the same result as the GPU.</summary>
internal sealed class Paper(int width, int height)
{
    public int Width => width;
    public int Height => height;

    /// <summary>Premultiplied RGBA, each from 0 to 1.</summary>
    public Vector4[] Pixels { get; } = new Vector4[width * height];

    public void Draw(DrawList list, IReadOnlyList<BakedPicture> pages)
    {
        Array.Clear(Pixels);
        foreach (var batch in list.Batches)
            for (int quad = batch.FirstQuad; quad < batch.FirstQuad + batch.QuadCount; quad++)
                Draw(list.Vertices.Slice(quad * 4, 4), pages[batch.Page]);
    }

    /// <summary>
    /// Treats the quad as a parallelogram spanned by corners 0, 1 and 3. Corner 2 gives only its
    /// texture coordinate, and the tint comes from corner 0 alone.
    /// </summary>
    private void Draw(ReadOnlySpan<Vertex> corners, BakedPicture page)
    {
        var from = Flat(corners[0]);
        var across = Flat(corners[1]) - from;
        var down = Flat(corners[3]) - from;
        // Negative for a mirrored quad, which is fine because the sign cancels out in u and v.
        // Zero would divide by zero there.
        float area = across.X * down.Y - across.Y * down.X;
        if (area == 0)
            return;
        // Edges may point left or up: from (50, 0) with across (-10, 0) and down (0, 20), the box
        // runs from (40, 0) to (50, 20).
        var low = from + Vector2.Min(Vector2.Zero, across) + Vector2.Min(Vector2.Zero, down);
        var high = from + Vector2.Max(Vector2.Zero, across) + Vector2.Max(Vector2.Zero, down);
        uint bits = corners[0].Color;
        var color = new Vector4(bits & 255, bits >> 8 & 255, bits >> 16 & 255, bits >> 24) / 255;
        for (int y = Math.Max(0, (int)low.Y); y < Math.Min(height, high.Y); y++)
        for (int x = Math.Max(0, (int)low.X); x < Math.Min(width, high.X); x++)
        {
            var way = new Vector2(x + 0.5f, y + 0.5f) - from;
            // Solves way = u * across + v * down. With across (10, 0), down (0, 20) and way (5,
            // 5), u is 0.5 and v is 0.25.
            float u = (way.X * down.Y - way.Y * down.X) / area,
                v = (way.Y * across.X - way.X * across.Y) / area;
            if (u < 0 || v < 0 || u > 1 || v > 1)
                continue;
            var uv = corners[0].Uv + (corners[2].Uv - corners[0].Uv) * new Vector2(u, v);
            var ink = Sample(page, uv) * color;
            ref var pixel = ref Pixels[y * width + x];
            pixel = ink + pixel * (1 - ink.W);
        }
    }

    private static Vector2 Flat(in Vertex corner) => new(corner.Place.X, corner.Place.Y);

    private static Vector4 Sample(BakedPicture page, Vector2 uv)
    {
        // Texel centres lie at halves: on a page 4 wide, u = 0.5 gives x = 1.5, an even mix of
        // texels 1 and 2.
        float x = uv.X * page.Width - 0.5f,
            y = uv.Y * page.Height - 0.5f;
        int left = (int)MathF.Floor(x),
            top = (int)MathF.Floor(y);
        var upper = Vector4.Lerp(At(page, left, top), At(page, left + 1, top), x - left);
        var lower = Vector4.Lerp(At(page, left, top + 1), At(page, left + 1, top + 1), x - left);
        return Vector4.Lerp(upper, lower, y - top);
    }

    private static Vector4 At(BakedPicture page, int x, int y)
    {
        // Outside is transparent, so image edges fade out. A page one pixel wide counts as solid
        // white there, which keeps plain fills from fading.
        if (x < 0 || y < 0 || x >= page.Width || y >= page.Height)
            return page.Width == 1 ? Vector4.One : Vector4.Zero;
        var pixel = page.Pixels.AsSpan((y * page.Width + x) * 4, 4);
        return new Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255;
    }
}
