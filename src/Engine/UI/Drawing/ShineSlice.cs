/*
 * Draws one cell's share of a shine band as thin quads textured from the sprite's page. Draw works
 * upwards row by row, and DrawHalf lays two gradients side by side in each: from clear to alpha,
 * then back. The band is given in the coordinates of the whole rectangle, so separate slices fit
 * together without sharing state.
 */
namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>Draws the part of a shine band that crosses one slice.</summary>
internal readonly record struct ShineSlice(int Page, SliceAxis.Slice Horizontal, SliceAxis.Slice Vertical)
{
    private const float Strength = 0.75f;

    /// <param name="center">The x of the band's centre at the height <paramref name="centerY"/>.</param>
    /// <param name="slant">The horizontal shift per unit of height.</param>
    public void Draw(WidgetDrawContext context, float center, float width, float slant, float centerY, float alpha)
    {
        // approximate the slant with thin rows, in each of which the band is vertical
        int rows = Math.Clamp((int)MathF.Ceiling((Vertical.To - Vertical.From) * slant / 3), 1, 24);
        float rowHeight = (Vertical.To - Vertical.From) / rows;
        for (int row = 0; row < rows; row++)
        {
            float bottom = Vertical.From + rowHeight * row;
            // Takes the offset at the row's middle height. A row centred 10 above centerY at a
            // slant of 0.4 moves 4 to the right.
            float bandX = center + (bottom + rowHeight / 2 - centerY) * slant;
            DrawHalf(context, bandX - width, bandX, bottom, bottom + rowHeight, 0, alpha);
            DrawHalf(context, bandX, bandX + width, bottom, bottom + rowHeight, alpha, 0);
        }
    }

    private void DrawHalf(
        WidgetDrawContext context,
        float left,
        float right,
        float bottom,
        float top,
        float alphaLeft,
        float alphaRight
    )
    {
        float from = Math.Max(left, Horizontal.From),
            to = Math.Min(right, Horizontal.To);
        // Covers a half that lies wholly beside the slice, where the cut range turns out empty or
        // reversed.
        if (to <= from)
            return;
        float AlphaAt(float x) => alphaLeft + (alphaRight - alphaLeft) * (x - left) / (right - left);
        uint first = Color.White.WithAlpha(AlphaAt(from) * Strength).Premultiplied();
        uint last = Color.White.WithAlpha(AlphaAt(to) * Strength).Premultiplied();
        // The top pairs with uvMin because Vertical.UvTo belongs to the upper edge; the other two
        // corners mix both values.
        var (uvMin, uvMax) = (UvAt(from, top), UvAt(to, bottom));
        context.AddQuad(
            Page,
            new Vertex(context.ToPixels(new Vector2(from, top)), first, uvMin),
            new Vertex(context.ToPixels(new Vector2(to, top)), last, new Vector2(uvMax.X, uvMin.Y)),
            new Vertex(context.ToPixels(new Vector2(to, bottom)), last, uvMax),
            new Vertex(context.ToPixels(new Vector2(from, bottom)), first, new Vector2(uvMin.X, uvMax.Y))
        );
    }

    private Vector2 UvAt(float x, float y) =>
        new(
            Horizontal.UvFrom
                + (Horizontal.UvTo - Horizontal.UvFrom) * (x - Horizontal.From) / (Horizontal.To - Horizontal.From),
            Vertical.UvFrom + (Vertical.UvTo - Vertical.UvFrom) * (y - Vertical.From) / (Vertical.To - Vertical.From)
        );
}
