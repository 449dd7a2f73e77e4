/*
 * Places a sprite or a solid colour on a rectangle with y pointing up and sends the result to a
 * Brush as quads. The constructors only fill two PictureAxis values; the cutting happens when a
 * drawing method asks them for parts. Draw picks between DrawWithin, for a straight or full fill,
 * and DrawWedge, for a partial turn. DrawWithin and DrawShine combine rows with columns, whereas
 * DrawWedge ignores borders and tiling and takes its texture places from UvBelow.
 */
namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>Maps a sprite onto a rectangle: its borders keep their size and its centre stretches.</summary>
internal readonly ref struct PictureMap
{
    private readonly PictureRegion region;
    private readonly PictureAxis across;
    private readonly PictureAxis up;

    public PictureMap(Sprite sprite, Vector2 min, Vector2 max)
    {
        region = sprite.Region;
        var (border, margin) = (sprite.Border, sprite.Margin);
        min -= new Vector2(margin.X, margin.W);
        max += new Vector2(margin.Z, margin.Y);
        // the region is relative to the pivot, y down
        across = new PictureAxis(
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
        // Up runs against the region's y, so the lower end comes from Max.Y and pairs with
        // UvMax.Y. W is the bottom border and Y the top one.
        up = new PictureAxis(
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
    public PictureMap(PictureRegion white, Vector2 min, Vector2 max)
    {
        region = white;
        // Without borders an axis has one part, and with From 0, To 1 and Size 1 it covers the
        // whole length.
        across = new PictureAxis(0, 1, white.UvMin.X, white.UvMax.X, 0, 0, 1, false, min.X, max.X);
        up = new PictureAxis(0, 1, white.UvMax.Y, white.UvMin.Y, 0, 0, 1, false, min.Y, max.Y);
    }

    public void Draw(Brush brush, FillFrom from, float fill, uint color)
    {
        if (fill < 1 && from >= FillFrom.Clockwise)
        {
            DrawWedge(brush, from == FillFrom.Clockwise ? 1 : -1, fill, color);
            return;
        }
        // A full fill gets limits that cut nothing off. A fill of 0 from the left gives a
        // rectangle without width, for which Cut returns null, so nothing is drawn.
        var (min, max) =
            fill >= 1
                ? (new Vector2(float.MinValue), new Vector2(float.MaxValue))
                : PartOf(new Vector2(across.Start, up.Start), new Vector2(across.End, up.End), from, fill);
        DrawWithin(brush, min, max, color);
    }

    /// <summary>Draws the part of the rectangle between two corners.</summary>
    public void DrawWithin(Brush brush, Vector2 min, Vector2 max, uint color)
    {
        for (int row = 0; row < up.Count; row++)
            if (up.Cut(row, min.Y, max.Y) is { } y)
                for (int column = 0; column < across.Count; column++)
                    if (across.Cut(column, min.X, max.X) is { } x)
                        brush.Quad(
                            region.Page,
                            new Vector2(x.From, y.From),
                            new Vector2(x.To, y.To),
                            new Vector2(x.UvFrom, y.UvTo),
                            new Vector2(x.UvTo, y.UvFrom),
                            color
                        );
    }

    /// <summary>Draws a slanted highlight band, brightest at its centre.</summary>
    public void DrawShine(Brush brush, float place, float alpha)
    {
        var size = new Vector2(across.End - across.Start, up.End - up.Start);
        float slant = size.Y * 0.4f,
            width = Math.Max(size.Y * 0.35f, 12);
        // While place goes from -1 to 1, the centre moves from width + slant / 2 before the left
        // edge to as far beyond the right one; 0 is the middle.
        float middle = across.Start + (size.X + slant + 2 * width) * (place + 1) / 2 - width - slant / 2;
        for (int row = 0; row < up.Count; row++)
            if (up.Cut(row, float.MinValue, float.MaxValue) is { } y)
                for (int column = 0; column < across.Count; column++)
                    if (across.Cut(column, float.MinValue, float.MaxValue) is { } x)
                        new ShinePart(region.Page, x, y).Draw(
                            brush,
                            middle,
                            width,
                            slant / size.Y,
                            (up.Start + up.End) / 2,
                            alpha
                        );
    }

    /// <summary>The visible part of a rectangle at a fill amount.</summary>
    public static (Vector2 Min, Vector2 Max) PartOf(Vector2 min, Vector2 max, FillFrom from, float fill)
    {
        var part = (max - min) * fill;
        // Right and Top move the minimum, Left and Bottom the maximum: Top on 0 to 80 at 0.25
        // leaves 60 to 80. Other kinds return the rectangle whole.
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
    private void DrawWedge(Brush brush, int direction, float fill, uint color)
    {
        var middle = Corner(brush, Vector2.Zero, color);
        var last = Corner(brush, Vector2.UnitY, color);
        for (float turn = 0.125f; ; turn += 0.25f)
        {
            float end = Math.Min(turn, fill);
            var (sine, cosine) = MathF.SinCos(end * MathF.Tau);
            // Dividing by the larger component pushes the point from the unit circle out to the
            // square: at 1/8 of a turn, (0.707, 0.707) becomes (1, 1). A direction of -1 mirrors
            // x, which reverses the turn.
            var edge = new Vector2(sine * direction, cosine) / Math.Max(Math.Abs(sine), Math.Abs(cosine));
            var next = Corner(brush, edge, color);
            // The repeated last vertex folds the quad into a triangle.
            brush.Quad(region.Page, middle, last, next, next);
            // Draw only comes here with a fill below 1, which the stops pass at 1.125 at the
            // latest.
            if (end == fill)
                return;
            last = next;
        }
    }

    /// <param name="place">From (-1, -1) to (1, 1) across the rectangle.</param>
    private Vertex Corner(Brush brush, Vector2 place, uint color)
    {
        // Maps -1 to Start, 0 to the middle and 1 to End.
        float x = across.Start + (across.End - across.Start) * (place.X + 1) / 2;
        float y = up.Start + (up.End - up.Start) * (place.Y + 1) / 2;
        return new Vertex(brush.ToPixels(new Vector2(x, y)), color, new Vector2(across.UvBelow(x), up.UvBelow(y)));
    }
}
