/*
 * Turns a sprite or a solid colour into textured quads over a rectangle whose y points up. The
 * constructors set up one SliceAxis per direction, and the drawing methods work from those two
 * axes and the region's page. Draw sends a partial radial fill to DrawRadialFill, which builds a
 * triangle fan, and other fills to DrawClipped, which crosses rows with columns. DrawShine walks
 * the same grid but hands each cell to a ShineSlice.
 */
namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>Maps a sprite onto a rectangle: its borders keep their size and its centre stretches.</summary>
internal readonly ref struct NineSlice
{
    private readonly AtlasRegion region;
    private readonly SliceAxis horizontal;
    private readonly SliceAxis vertical;

    public NineSlice(Sprite sprite, Vector2 min, Vector2 max)
    {
        region = sprite.Region;
        var (border, margin) = (sprite.Border, sprite.Margin);
        // The margin widens the rectangle before the axes are built: X is left, W bottom, Z right
        // and Y top.
        min -= new Vector2(margin.X, margin.W);
        max += new Vector2(margin.Z, margin.Y);
        // the region is relative to the pivot, y down
        horizontal = new SliceAxis(
            region.Min.X + sprite.Pivot.X,
            region.Max.X + sprite.Pivot.X,
            region.UvMin.X,
            region.UvMax.X,
            border.X,
            border.Z,
            sprite.Size.X,
            sprite.IsTiled,
            min.X,
            max.X
        );
        // Flips y down to y up: Max.Y gives the bottom, and the V values swap with it. With a
        // height of 10, a pivot of 5 and a region from -5 to 3, the axis gets 10 - 3 - 5 = 2 and
        // 10 + 5 - 5 = 10.
        vertical = new SliceAxis(
            sprite.Size.Y - region.Max.Y - sprite.Pivot.Y,
            sprite.Size.Y - region.Min.Y - sprite.Pivot.Y,
            region.UvMax.Y,
            region.UvMin.Y,
            border.W,
            border.Y,
            sprite.Size.Y,
            sprite.IsTiled,
            min.Y,
            max.Y
        );
    }

    /// <summary>For a solid colour.</summary>
    public NineSlice(AtlasRegion white, Vector2 min, Vector2 max)
    {
        region = white;
        horizontal = new SliceAxis(0, 1, white.UvMin.X, white.UvMax.X, 0, 0, 1, false, min.X, max.X);
        vertical = new SliceAxis(0, 1, white.UvMax.Y, white.UvMin.Y, 0, 0, 1, false, min.Y, max.Y);
    }

    public void Draw(WidgetDrawContext context, FillFrom from, float fill, uint color)
    {
        // Relies on the order of FillFrom: the linear sides must come before Clockwise. A full
        // radial fill takes the ordinary path below.
        if (fill < 1 && from >= FillFrom.Clockwise)
        {
            DrawRadialFill(context, from == FillFrom.Clockwise ? 1 : -1, fill, color);
            return;
        }
        var (min, max) =
            fill >= 1
                ? (new Vector2(float.MinValue), new Vector2(float.MaxValue))
                : GetFilledRect(
                    new Vector2(horizontal.Start, vertical.Start),
                    new Vector2(horizontal.End, vertical.End),
                    from,
                    fill
                );
        DrawClipped(context, min, max, color);
    }

    /// <summary>Draws the part of the rectangle between two corners.</summary>
    public void DrawClipped(WidgetDrawContext context, Vector2 min, Vector2 max, uint color)
    {
        // A null slice is skipped. The first texture corner takes y.UvTo, the V of the upper edge,
        // because V runs against y.
        for (int row = 0; row < vertical.Count; row++)
            if (vertical.GetSlice(row, min.Y, max.Y) is { } y)
                for (int column = 0; column < horizontal.Count; column++)
                    if (horizontal.GetSlice(column, min.X, max.X) is { } x)
                        context.AddQuad(
                            region.Page,
                            new Vector2(x.From, y.From),
                            new Vector2(x.To, y.To),
                            new Vector2(x.UvFrom, y.UvTo),
                            new Vector2(x.UvTo, y.UvFrom),
                            color
                        );
    }

    /// <summary>Draws a slanted highlight band, brightest at its centre.</summary>
    public void DrawShine(WidgetDrawContext context, float position, float alpha)
    {
        var size = new Vector2(horizontal.End - horizontal.Start, vertical.End - vertical.Start);
        float slant = size.Y * 0.4f,
            width = Math.Max(size.Y * 0.35f, 12);
        // At position -1 the centre lies width + slant / 2 left of the rectangle and at 1 as far
        // right of it, so the band begins and ends outside. For 100 by 40 units, slant is 16 and
        // width 14, and the centre moves from -22 to 122, counted from the left edge.
        float center = horizontal.Start + (size.X + slant + 2 * width) * (position + 1) / 2 - width - slant / 2;
        for (int row = 0; row < vertical.Count; row++)
            if (vertical.GetSlice(row, float.MinValue, float.MaxValue) is { } y)
                for (int column = 0; column < horizontal.Count; column++)
                    if (horizontal.GetSlice(column, float.MinValue, float.MaxValue) is { } x)
                        new ShineSlice(region.Page, x, y).Draw(
                            context,
                            center,
                            width,
                            slant / size.Y,
                            (vertical.Start + vertical.End) / 2,
                            alpha
                        );
    }

    /// <summary>The visible part of a rectangle at a fill amount.</summary>
    public static (Vector2 Min, Vector2 Max) GetFilledRect(Vector2 min, Vector2 max, FillFrom from, float fill)
    {
        var part = (max - min) * fill;
        // The side that the fill starts from stays and the opposite edge moves: from the right, 0
        // to 200 at 0.25 becomes 150 to 200.
        return from switch
        {
            FillFrom.Left => (min, max with { X = min.X + part.X }),
            FillFrom.Right => (min with { X = max.X - part.X }, max),
            FillFrom.Bottom => (min, max with { Y = min.Y + part.Y }),
            FillFrom.Top => (min with { Y = max.Y - part.Y }, max),
            _ => (min, max),
        };
    }

    /// <summary>Draws a triangle fan around the centre, from corner to corner.</summary>
    private void DrawRadialFill(WidgetDrawContext context, int direction, float fill, uint color)
    {
        var center = CreateVertex(context, Vector2.Zero, color);
        var last = CreateVertex(context, Vector2.UnitY, color);
        // Stops at the corners, which lie at 1/8, 3/8, 5/8 and 7/8 of a turn, and last at fill
        // itself: 0.5 gives stops at 0.125, 0.375 and 0.5. Without the corner stops, a triangle
        // would cut the corner off.
        for (float turn = 0.125f; ; turn += 0.25f)
        {
            float end = Math.Min(turn, fill);
            var (sine, cosine) = MathF.SinCos(end * MathF.Tau);
            var edge = new Vector2(sine * direction, cosine) / Math.Max(Math.Abs(sine), Math.Abs(cosine));
            var next = CreateVertex(context, edge, color);
            context.AddQuad(region.Page, center, last, next, next);
            // Math.Min hands fill back unchanged, so the exact comparison holds.
            if (end == fill)
                return;
            last = next;
        }
    }

    /// <param name="position">From (-1, -1) to (1, 1) across the rectangle.</param>
    private Vertex CreateVertex(WidgetDrawContext context, Vector2 position, uint color)
    {
        float x = horizontal.Start + (horizontal.End - horizontal.Start) * (position.X + 1) / 2;
        float y = vertical.Start + (vertical.End - vertical.Start) * (position.Y + 1) / 2;
        return new Vertex(
            context.ToPixels(new Vector2(x, y)),
            color,
            new Vector2(horizontal.UvAtPosition(x), vertical.UvAtPosition(y))
        );
    }
}
