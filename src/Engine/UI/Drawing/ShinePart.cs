/*
 * Paints a slanted highlight over one cell of a picture, using the cell's own texture. Draw splits
 * the cell into rows, shifts the band a little in each and calls DrawHalf for the rising and the
 * falling side. DrawHalf cuts its side to the cell and emits one quad, with UvAt supplying the
 * texture corners.
 */
namespace Marchwyn.Engine.UI.Drawing;

using System.Numerics;
using Marchwyn.Engine.Rendering;

/// <summary>Draws the part of a shine band that crosses one slice.</summary>
internal readonly record struct ShinePart(int Page, PictureAxis.Part Across, PictureAxis.Part Up)
{
    private const float Strength = 0.75f;

    /// <param name="middle">The x of the band's centre at the height <paramref name="level"/>.</param>
    /// <param name="slant">The horizontal shift per unit of height.</param>
    public void Draw(Brush brush, float middle, float width, float slant, float level, float alpha)
    {
        // approximate the slant with thin rows, in each of which the band is vertical
        int rows = Math.Clamp((int)MathF.Ceiling((Up.To - Up.From) * slant / 3), 1, 24);
        // A row shifts the band by at most 3 units until the limit of 24 rows is reached: a height
        // of 40 at a slant of 0.4 gives 16 / 3, so 6 rows.
        float high = (Up.To - Up.From) / rows;
        for (int row = 0; row < rows; row++)
        {
            float bottom = Up.From + high * row;
            float place = middle + (bottom + high / 2 - level) * slant;
            DrawHalf(brush, place - width, place, bottom, bottom + high, 0, alpha);
            DrawHalf(brush, place, place + width, bottom, bottom + high, alpha, 0);
        }
    }

    private void DrawHalf(
        Brush brush,
        float left,
        float right,
        float bottom,
        float top,
        float alphaLeft,
        float alphaRight
    )
    {
        float from = Math.Max(left, Across.From),
            to = Math.Min(right, Across.To);
        if (to <= from)
            return;
        // Measured on the uncut half, so the brightness runs on across neighbouring cells: a
        // rising half from 0 to 14 that is cut at 7 starts there at half its alpha.
        float AlphaAt(float x) => alphaLeft + (alphaRight - alphaLeft) * (x - left) / (right - left);
        uint first = Color.White.WithAlpha(AlphaAt(from) * Strength).Premultiplied();
        uint last = Color.White.WithAlpha(AlphaAt(to) * Strength).Premultiplied();
        var (uvMin, uvMax) = (UvAt(from, top), UvAt(to, bottom));
        brush.Quad(
            Page,
            new Vertex(brush.ToPixels(new Vector2(from, top)), first, uvMin),
            new Vertex(brush.ToPixels(new Vector2(to, top)), last, new Vector2(uvMax.X, uvMin.Y)),
            new Vertex(brush.ToPixels(new Vector2(to, bottom)), last, uvMax),
            new Vertex(brush.ToPixels(new Vector2(from, bottom)), first, new Vector2(uvMin.X, uvMax.Y))
        );
    }

    /// <summary>
    /// PictureAxis.Cut returns no part without length, so the divisors aren't zero.
    /// </summary>
    private Vector2 UvAt(float x, float y) =>
        new(
            Across.UvFrom + (Across.UvTo - Across.UvFrom) * (x - Across.From) / (Across.To - Across.From),
            Up.UvFrom + (Up.UvTo - Up.UvFrom) * (y - Up.From) / (Up.To - Up.From)
        );
}
