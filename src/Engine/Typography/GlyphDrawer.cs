namespace Marchwyn.Engine.Typography;

using System.Numerics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI.Drawing;

/// <summary>
/// Draws the glyphs of one text. Still text is snapped to pixels to stay sharp; moving text is not, to move smoothly.
/// </summary>
internal sealed class GlyphDrawer
{
    /// <summary>From this size on, glyphs can snap to whole pixels without looking unevenly spaced.</summary>
    private const int MinPixelSnapSize = 32;

    /// <summary>A text that grows from nothing, or shrinks to it, needs no glyphs for all sizes in between.</summary>
    private const int MinScaledPixels = 16;

    private Vector2 lastPosition;
    private Vector2 lastUp;
    private int lastFrame = -1;
    private bool isStill;
    private bool isScaleSteady;

    public void Draw(WidgetDrawContext context, TextBlock block, Color color, Color? lowerColor, Color outlineColor)
    {
        var position = context.ToPixels(Vector2.Zero);
        bool isUpright = context.Right.Y == 0 && context.Up.X == 0 && context.Right.X > 0 && context.Up.Y < 0;
        // a frame that had to wait for images is drawn twice, which doesn't make its texts still
        if (lastFrame != Time.FrameCount)
        {
            isStill = position == lastPosition && context.Up == lastUp;
            isScaleSteady = lastFrame < 0 || context.Up == lastUp;
            (lastPosition, lastUp, lastFrame) = (position, context.Up, Time.FrameCount);
        }
        SelectBakedGlyphs(context, block, isScaleSteady, isUpright, isStill);

        bool isSharp = isUpright && isStill;
        uint outline = outlineColor.WithAlpha(outlineColor.A * color.A * context.Alpha).Premultiplied();
        // draw all outlines first, so that none covers the previous glyph
        foreach (ref readonly var glyph in block.Glyphs)
            if (glyph.Baked is { Backing.IsBaked: true } baked)
                Draw(context, glyph, baked.Backing, isSharp, outline, outline);
        foreach (ref readonly var glyph in block.Glyphs)
            if (glyph.Baked is { Face.IsBaked: true } baked)
            {
                baked.LastDrawnFrame = Time.FrameCount;
                var upper = glyph.Color is { } glyphColor ? glyphColor.WithAlpha(glyphColor.A * color.A) : color;
                uint face = upper.WithAlpha(upper.A * context.Alpha).Premultiplied();
                var lower =
                    glyph.Color is null && lowerColor is { } gradientColor
                        ? gradientColor.WithAlpha(gradientColor.A * upper.A)
                        : upper;
                Draw(
                    context,
                    glyph,
                    baked.Face,
                    isSharp,
                    face,
                    lower == upper ? face : lower.WithAlpha(lower.A * context.Alpha).Premultiplied()
                );
            }
    }

    /// <summary>
    /// Selects baked glyphs for the on-screen size. Text that is being scaled keeps its glyphs within a tolerance.
    /// </summary>
    private static void SelectBakedGlyphs(
        WidgetDrawContext context,
        TextBlock block,
        bool isScaleSteady,
        bool isUpright,
        bool isStill
    )
    {
        float scale = context.Up.Length();
        foreach (ref var glyph in block.Glyphs)
        {
            if (!glyph.IsVisible)
                continue;
            float exactPixels = glyph.Size * scale * glyph.Up.Length();
            if (exactPixels < 1)
                continue;
            int pixels = Math.Max(isScaleSteady ? 1 : MinScaledPixels, (int)MathF.Round(exactPixels));
            int subpixel =
                isUpright && pixels < MinPixelSnapSize ? (int)MathF.Round(context.ToPixels(glyph.Pen).X * 4) & 3 : 0;
            if (
                glyph.Baked is { IsEvicted: false } current
                && (current.Subpixel == subpixel || !isStill)
                && (
                    current.Pixels == pixels
                    || (!isScaleSteady && current.Pixels > exactPixels * 0.7f && current.Pixels < exactPixels * 1.5f)
                )
            )
                continue;
            var replacement = context.Glyphs.GetOrBake(
                glyph.DisplayCodePoint,
                glyph.Style,
                pixels,
                subpixel,
                context.View.Baker!
            ); // nothing is drawn without a baker
            // keep the old glyph until the new one is baked, or the text would flicker
            if (glyph.Baked is null || replacement.Face.IsBaked)
                glyph.Baked = replacement;
            if (!glyph.Baked.Face.IsBaked)
                context.View.Baker!.AwaitText();
        }
    }

    private static void Draw(
        WidgetDrawContext context,
        in TextGlyph glyph,
        in AtlasRegion region,
        bool isSharp,
        uint upper,
        uint lower
    )
    {
        var pen = context.ToPixels(glyph.Pen);
        var baked = glyph.Baked!; // only called for glyphs that have one
        float subpixelShift = baked.Subpixel / 4f;
        Vector2 axisX,
            axisY;
        // after a change of size, the old glyphs stand in until the new ones are baked
        bool hasOwnSize = Math.Abs(glyph.Size * context.Up.Length() - baked.Pixels) < 1;
        if (isSharp && hasOwnSize && glyph.Right == Vector2.UnitX && glyph.Up == Vector2.UnitY)
        {
            pen = new Vector2(MathF.Round(pen.X - subpixelShift), MathF.Round(pen.Y));
            (axisX, axisY) = (Vector2.UnitX, Vector2.UnitY);
        }
        else
        {
            float scale = glyph.Size / baked.Pixels;
            axisX = (context.Right * glyph.Right.X + context.Up * glyph.Right.Y) * scale;
            pen -= axisX * subpixelShift;
            axisY = -(context.Right * glyph.Up.X + context.Up * glyph.Up.Y) * scale;
        }
        Vector2 left = pen + axisX * region.Min.X,
            right = pen + axisX * region.Max.X;
        Vector2 top = axisY * region.Min.Y,
            bottom = axisY * region.Max.Y;
        context.AddQuad(
            region.Page,
            new Vertex(left + top, upper, region.UvMin),
            new Vertex(right + top, upper, new Vector2(region.UvMax.X, region.UvMin.Y)),
            new Vertex(right + bottom, lower, region.UvMax),
            new Vertex(left + bottom, lower, new Vector2(region.UvMin.X, region.UvMax.Y))
        );
    }
}
