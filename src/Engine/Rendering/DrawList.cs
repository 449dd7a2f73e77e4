namespace Marchwyn.Engine.Rendering;

using System.Numerics;

/// <summary>
/// Textured quads in draw order, in target pixels with y down. Colours are premultiplied, so a colour with an alpha of
/// 0 is additive.
/// </summary>
public sealed class DrawList
{
    /// <summary>How far the strips of a leaning sprite are shifted against each other, in pixels.</summary>
    private const float LeanStep = 0.5f;

    private readonly List<DrawBatch> batches = [];
    private Vertex[] vertices = new Vertex[4 * 4096];
    private int quadCount;
    private ClipRect? clip;

    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quadCount * 4);

    /// <summary>
    /// The backing array, for APIs that need one; only the first <see cref="QuadCount"/> × 4 entries are valid.
    /// </summary>
    public Vertex[] VertexArray => vertices;

    public int QuadCount => quadCount;
    public IReadOnlyList<DrawBatch> Batches => batches;

    public void Clear()
    {
        quadCount = 0;
        batches.Clear();
        clip = null;
    }

    /// <summary>Sets the clip rectangle for subsequent quads; null = none.</summary>
    public void SetClip(ClipRect? box) => clip = box;

    public ClipRect? Clip => clip;

    /// <summary>
    /// Adds a baked sprite with its pivot at a point. <paramref name="axisX"/> and <paramref name="axisY"/> are the
    /// screen vectors of one sprite pixel.
    /// </summary>
    /// <param name="lean">How far the top leans to the right, as a part of the height.</param>
    public void Add(Sprite sprite, Vector2 pivot, Vector2 axisX, Vector2 axisY, uint color, float lean = 0)
    {
        var region = sprite.Region;
        if (lean != 0)
        {
            AddLeaning(region, pivot, axisX, axisY, color, lean);
            return;
        }
        var size = region.Max - region.Min;
        float pixels = Math.Abs(axisX.X * axisY.Y - axisX.Y * axisY.X) * size.X * size.Y;
        if (region.Mesh is not { } mesh || !mesh.IsCheaperThanQuad(pixels))
        {
            Add(region, pivot, axisX, axisY, color);
            return;
        }
        var uvSize = region.UvMax - region.UvMin;
        foreach (var (min, max) in mesh.Parts)
        {
            var part = new AtlasRegion(
                region.Page,
                region.UvMin + uvSize * min,
                region.UvMin + uvSize * max,
                region.Min + size * min,
                region.Min + size * max
            );
            Add(part, pivot, axisX, axisY, color);
        }
    }

    /// <summary>Upright strips cost a software renderer much less than a turned quad.</summary>
    private void AddLeaning(in AtlasRegion region, Vector2 pivot, Vector2 axisX, Vector2 axisY, uint color, float lean)
    {
        float height = region.Max.Y - region.Min.Y;
        int count = Math.Max(1, (int)MathF.Ceiling(Math.Abs(lean * height * axisY.Y) / LeanStep));
        for (int i = 0; i < count; i++)
        {
            float from = (float)i / count,
                to = (i + 1f) / count;
            var strip = region with
            {
                UvMin = region.UvMin with { Y = float.Lerp(region.UvMin.Y, region.UvMax.Y, from) },
                UvMax = region.UvMax with { Y = float.Lerp(region.UvMin.Y, region.UvMax.Y, to) },
                Min = region.Min with { Y = region.Min.Y + height * from },
                Max = region.Max with { Y = region.Min.Y + height * to },
            };
            float middle = (strip.Min.Y + strip.Max.Y) / 2;
            Add(strip, pivot - new Vector2(lean * middle * axisY.Y, 0), axisX, axisY, color);
        }
    }

    private void Add(in AtlasRegion region, Vector2 pivot, Vector2 axisX, Vector2 axisY, uint color)
    {
        var left = pivot + axisX * region.Min.X;
        var right = pivot + axisX * region.Max.X;
        var top = axisY * region.Min.Y;
        var bottom = axisY * region.Max.Y;
        Add(region.Page, left + top, right + top, right + bottom, left + bottom, region.UvMin, region.UvMax, color);
    }

    /// <summary>Fills an upright rectangle with a region.</summary>
    public void AddRectangle(in AtlasRegion region, Vector2 from, Vector2 to, Color color) =>
        Add(
            region.Page,
            from,
            new Vector2(to.X, from.Y),
            to,
            new Vector2(from.X, to.Y),
            region.UvMin,
            region.UvMax,
            color.Premultiplied()
        );

    /// <summary>Adds a quad by its corners: upper left, upper right, lower right, lower left.</summary>
    public void Add(int page, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvMin, Vector2 uvMax, uint color) =>
        Add(
            page,
            new Vertex(a, color, uvMin),
            new Vertex(b, color, new Vector2(uvMax.X, uvMin.Y)),
            new Vertex(c, color, uvMax),
            new Vertex(d, color, new Vector2(uvMin.X, uvMax.Y))
        );

    /// <summary>Adds a quad with a colour and texture coordinate for each corner.</summary>
    public void Add(int page, in Vertex a, in Vertex b, in Vertex c, in Vertex d) => Add(page, [a, b, c, d]);

    /// <summary>Adds any number of quads of one page, four corners each.</summary>
    public void Add(int page, ReadOnlySpan<Vertex> corners)
    {
        int first = quadCount * 4,
            count = corners.Length / 4;
        while (first + corners.Length > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);
        corners.CopyTo(vertices.AsSpan(first));
        if (batches.Count > 0 && batches[^1] is var last && last.Page == page && last.Clip == clip)
            batches[^1] = last with { QuadCount = last.QuadCount + count };
        else
            batches.Add(new DrawBatch(page, quadCount, count, clip));
        quadCount += count;
    }
}
