/*
 * Turns a draw list into an image without a GPU, by testing pixel centres against each quad. A
 * call to the public Draw starts from a cleared Pixels array and paints the batches in order,
 * taking each one's image from the given pages by index. The private Draw maps a pixel to a
 * texture coordinate, Sample blends the four texels around it, and the tinted result goes over the
 * earlier content. Pixels holds only the latest picture, so it must be read before the next Draw.
 */
namespace Marchwyn.Desktop.Art.Film;

using System.Numerics;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Engine.Rendering;

/// <summary>Renders a draw list in software: slow, but with the same result as the GPU.</summary>
internal sealed class SoftwareCanvas(int width, int height)
{
    public int Width => width;
    public int Height => height;

    /// <summary>Premultiplied RGBA, each from 0 to 1.</summary>
    public Vector4[] Pixels { get; } = new Vector4[width * height];

    public void Draw(DrawList list, IReadOnlyList<BakedImage> pages)
    {
        Array.Clear(Pixels);
        foreach (var batch in list.Batches)
            for (int quad = batch.FirstQuad; quad < batch.FirstQuad + batch.QuadCount; quad++)
                Draw(list.Vertices.Slice(quad * 4, 4), pages[batch.Page]);
    }

    private void Draw(ReadOnlySpan<Vertex> corners, BakedImage page)
    {
        var from = ToVector2(corners[0]);
        var axisX = ToVector2(corners[1]) - from;
        var axisY = ToVector2(corners[3]) - from;
        float area = axisX.X * axisY.Y - axisX.Y * axisY.X;
        if (area == 0)
            return;
        // Adding the negative parts of both axes gives the lowest corner even for rotated or
        // mirrored quads; the loops then clip this box to the canvas.
        var min = from + Vector2.Min(Vector2.Zero, axisX) + Vector2.Min(Vector2.Zero, axisY);
        var max = from + Vector2.Max(Vector2.Zero, axisX) + Vector2.Max(Vector2.Zero, axisY);
        uint bits = corners[0].Color;
        // Red is in the lowest byte and alpha in the highest, so 0x80FFFFFF has an alpha of 128 /
        // 255.
        var color = new Vector4(bits & 255, bits >> 8 & 255, bits >> 16 & 255, bits >> 24) / 255;
        for (int y = Math.Max(0, (int)min.Y); y < Math.Min(height, max.Y); y++)
        for (int x = Math.Max(0, (int)min.X); x < Math.Min(width, max.X); x++)
        {
            var offset = new Vector2(x + 0.5f, y + 0.5f) - from;
            float u = (offset.X * axisY.Y - offset.Y * axisY.X) / area,
                v = (offset.Y * axisX.X - offset.X * axisX.Y) / area;
            // The box of a rotated quad also holds pixels outside the quad itself.
            if (u < 0 || v < 0 || u > 1 || v > 1)
                continue;
            var uv = corners[0].Uv + (corners[2].Uv - corners[0].Uv) * new Vector2(u, v);
            var source = Sample(page, uv) * color;
            ref var pixel = ref Pixels[y * width + x];
            // Colours are premultiplied, so the source isn't multiplied by its alpha again. With
            // alpha 0 but some colour left, it purely adds light.
            pixel = source + pixel * (1 - source.W);
        }
    }

    /// <summary>
    /// Depth is dropped: only the order of the list decides what covers what.
    /// </summary>
    private static Vector2 ToVector2(in Vertex corner) => new(corner.Position.X, corner.Position.Y);

    private static Vector4 Sample(BakedImage page, Vector2 uv)
    {
        float x = uv.X * page.Width - 0.5f,
            y = uv.Y * page.Height - 0.5f;
        // Floor, not a cast, which would round -0.5 to 0 and give a negative blend weight at the
        // page's edge.
        int left = (int)MathF.Floor(x),
            top = (int)MathF.Floor(y);
        var upper = Vector4.Lerp(GetTexel(page, left, top), GetTexel(page, left + 1, top), x - left);
        var lower = Vector4.Lerp(GetTexel(page, left, top + 1), GetTexel(page, left + 1, top + 1), x - left);
        return Vector4.Lerp(upper, lower, y - top);
    }

    private static Vector4 GetTexel(BakedImage page, int x, int y)
    {
        // Neighbours beyond the edge are read whenever a coordinate is within half a texel of it.
        // The one-pixel white page must stay fully white there.
        if (x < 0 || y < 0 || x >= page.Width || y >= page.Height)
            return page.Width == 1 ? Vector4.One : Vector4.Zero;
        var pixel = page.Pixels.AsSpan((y * page.Width + x) * 4, 4);
        return new Vector4(pixel[0], pixel[1], pixel[2], pixel[3]) / 255;
    }
}
