namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Drawing;

/// <summary>
/// Draws the glyphs of one text. Still text is snapped to pixels to stay sharp; moving text is not, to move smoothly.
/// </summary>
internal sealed class LetterDrawer
{
    /// <summary>From this size on, glyphs can snap to whole pixels without looking unevenly spaced.</summary>
    private const int SmallestWhole = 32;

    private Vector2 lastPlace;
    private Vector2 lastUp;

    public void Draw(Brush brush, TextBody body, Color color, Color? lowerColor, Color outlineColor)
    {
        var place = brush.ToPixels(Vector2.Zero);
        bool isUpright = brush.Across.Y == 0 && brush.Up.X == 0 && brush.Across.X > 0 && brush.Up.Y < 0;
        bool isStill = place == lastPlace && brush.Up == lastUp;
        Prepare(brush, body, brush.Up == lastUp, isUpright, isStill);
        (lastPlace, lastUp) = (place, brush.Up);

        bool isSharp = isUpright && isStill;
        uint outline = outlineColor.WithAlpha(outlineColor.A * color.A * brush.Alpha).Premultiplied();
        // draw all outlines first, so that none covers the previous glyph
        foreach (ref readonly var letter in body.Letters)
            if (letter.Picture is { Back.IsBaked: true } picture)
                Draw(brush, letter, picture.Back, isSharp, outline, outline);
        foreach (ref readonly var letter in body.Letters)
            if (letter.Picture is { Face.IsBaked: true } picture)
            {
                picture.LastShown = Time.FrameCount;
                var upper = letter.Color is { } own ? own.WithAlpha(own.A * color.A) : color;
                uint face = upper.WithAlpha(upper.A * brush.Alpha).Premultiplied();
                var lower =
                    letter.Color is null && lowerColor is { } given ? given.WithAlpha(given.A * upper.A) : upper;
                Draw(
                    brush,
                    letter,
                    picture.Face,
                    isSharp,
                    face,
                    lower == upper ? face : lower.WithAlpha(lower.A * brush.Alpha).Premultiplied()
                );
            }
    }

    /// <summary>
    /// Selects baked glyphs for the on-screen size. Text that is being scaled keeps its glyphs within a tolerance.
    /// </summary>
    private static void Prepare(Brush brush, TextBody body, bool isSteady, bool isUpright, bool isStill)
    {
        float scale = brush.Up.Length();
        foreach (ref var letter in body.Letters)
        {
            if (!letter.IsVisible)
                continue;
            float wanted = letter.Size * scale * letter.Up.Length();
            int pixels = Math.Max(1, (int)MathF.Round(wanted));
            int quarter =
                isUpright && pixels < SmallestWhole ? (int)MathF.Round(brush.ToPixels(letter.Pen).X * 4) & 3 : 0;
            if (
                letter.Picture is { IsForgotten: false } now
                && (now.Quarter == quarter || !isStill)
                && (now.Pixels == pixels || (!isSteady && now.Pixels > wanted * 0.7f && now.Pixels < wanted * 1.5f))
            )
                continue;
            var better = brush.Letters.Find(letter.Shape, letter.Style, pixels, quarter, brush.View.Host!); // nothing is drawn without a baker
            // keep the old glyph until the new one is baked, or the text would flicker
            if (letter.Picture is null || better.Face.IsBaked)
                letter.Picture = better;
        }
    }

    private static void Draw(
        Brush brush,
        in TextLetter letter,
        in PictureRegion region,
        bool isSharp,
        uint upper,
        uint lower
    )
    {
        var pen = brush.ToPixels(letter.Pen);
        float painted = letter.Picture!.Quarter / 4f; // only called for letters that have one
        Vector2 across,
            down;
        if (isSharp && letter.Across == Vector2.UnitX && letter.Up == Vector2.UnitY)
        {
            pen = new Vector2(MathF.Round(pen.X - painted), MathF.Round(pen.Y));
            (across, down) = (Vector2.UnitX, Vector2.UnitY);
        }
        else
        {
            float share = letter.Size / letter.Picture.Pixels;
            across = (brush.Across * letter.Across.X + brush.Up * letter.Across.Y) * share;
            pen -= across * painted;
            down = -(brush.Across * letter.Up.X + brush.Up * letter.Up.Y) * share;
        }
        Vector2 left = pen + across * region.Min.X,
            right = pen + across * region.Max.X;
        Vector2 top = down * region.Min.Y,
            bottom = down * region.Max.Y;
        brush.Quad(
            region.Page,
            new Vertex(left + top, upper, region.UvMin),
            new Vertex(right + top, upper, new Vector2(region.UvMax.X, region.UvMin.Y)),
            new Vertex(right + bottom, lower, region.UvMax),
            new Vertex(left + bottom, lower, new Vector2(region.UvMin.X, region.UvMax.Y))
        );
    }
}
