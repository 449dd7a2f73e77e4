/*
 * Shapes the ends of open strokes: how wide a stroke is where it ends, and where its two edges
 * stop. WidthFactor and IsShortHook set the widths before the edges are built, and CutEnd then
 * moves the finished edge corners to suit the kind of end. Kinds other than Corner and OnLine keep
 * their square cut.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

internal sealed partial class StrokeOutliner
{
    // a short hook is too short to flare
    private static bool IsShortHook(GlyphPath stroke, int segment) =>
        stroke.Segments.Count > 1
        && !stroke.Segments[segment].IsCurve
        && Vector2.Distance(stroke.StartOf(segment), stroke.Segments[segment].End) < 18;

    // the stroke's relative width at an end
    private float WidthFactor(StrokeEnd end) =>
        end.Kind switch
        {
            StrokeEndKind.Arch => parameters.Interpolate(0.62f, 0.55f),
            StrokeEndKind.Free => parameters.Flare,
            StrokeEndKind.OnLine when end.IsVertical => parameters.Flare,
            StrokeEndKind.OnLine when !end.MeetsStroke => parameters.Flare,
            StrokeEndKind.Corner => 1,
            _ => end.IsHorizontal || end.IsVertical ? 1 : 0.85f,
        };

    private (Vector2 Left, Vector2 Right) CutEnd(StrokeEnd end, Vector2 center, Vector2 left, Vector2 right)
    {
        if (end.Kind == StrokeEndKind.Corner)
        {
            // Goes on by half the thickness of a stroke running crosswise, so an end pointing
            // along (1, 0) gains half a stem.
            var extension = end.Outwards * HalfWidth(end.Outwards);
            return (left + extension, right + extension);
        }

        if (end.Kind != StrokeEndKind.OnLine)
            return (left, right);

        // the end is cut along one line; only the tops of free stems slope up to the right
        bool rises = !end.MeetsStroke && end.Outwards.Y > 0 && end.Position.Y >= 75;
        float slope = rises ? parameters.TopSlope : 0;
        var direction = end.Outwards;
        // The X at which the centre line reaches the end's height; the slope pivots there. It
        // divides by direction.Y, so the end must not be horizontal.
        float centerX = center.X + direction.X / direction.Y * (end.Position.Y - center.Y);
        return (OnLine(left), OnLine(right));

        Vector2 OnLine(Vector2 point)
        {
            // Slides the corner along the stroke, not straight up, so the edge keeps its
            // direction. With direction (0, 1), slope 0.1 and height 75, a corner at height 73 and
            // 10 right of the pivot moves up by 3.
            float gap = end.Position.Y + slope * (point.X - centerX) - point.Y;
            return point + direction * (gap / (direction.Y - slope * direction.X));
        }
    }
}
