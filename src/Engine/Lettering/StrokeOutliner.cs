/*
 * Builds the contours of a stroke by offsetting its centre line to both sides. OutlineClosed
 * returns two contours, or one for a small ring, and OutlineOpen returns a single contour with
 * shaped ends. LoadStroke copies the stroke into points, segments and widthFactors, splitting
 * lines where a flare begins; OffsetPath and OffsetPoint read only these lists, so loading must
 * come first. The lists are reused from stroke to stroke, so calls on one instance must not
 * overlap, but the returned paths have their own segment collections.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Converts a stroke's centre line into an outline with thickness.</summary>
internal sealed partial class StrokeOutliner(WeightParameters parameters, float stem, float bar)
{
    /// <summary>
    /// Compared with the centre line's width less one stem: with a stem of 20, a ring 26 wide keeps
    /// its hole and one 24 wide becomes a dot.
    /// </summary>
    private const float MinHoleWidth = 5;

    private readonly List<Vector2> points = [];
    private readonly List<PathSegment> segments = [];
    /// <summary>
    /// Relative to the normal thickness, one per point; exactly 1 marks the even part of a stroke,
    /// and OffsetPath tests for that value.
    /// </summary>
    private readonly List<float> widthFactors = [];

    /// <summary>Half the thickness of a stroke with this normal.</summary>
    public float HalfWidth(Vector2 normal) =>
        0.5f * MathF.Sqrt(stem * stem * normal.X * normal.X + bar * bar * normal.Y * normal.Y);

    /// <summary>Outlines a closed stroke: an outer contour and a reversed inner one.</summary>
    public IEnumerable<GlyphPath> OutlineClosed(GlyphPath stroke)
    {
        LoadStroke(stroke, 1, 1);
        points[^1] = points[0];
        var left = OffsetPath(1, isClosed: true);
        // Reversing one side gives the two contours opposite directions, which lets a fill by
        // winding leave the hole open.
        var right = Reversed(OffsetPath(-1, isClosed: true));

        // a ring whose hole would be too small becomes a dot
        return Width(stroke) > stem + MinHoleWidth ? [left, right] : [Width(left) > Width(right) ? left : right];
    }

    private static float Width(GlyphPath ring) =>
        ring.Segments.Max(segment => segment.End.X) - ring.Segments.Min(segment => segment.End.X);

    /// <summary>
    /// Both offset sides are cut at the start and end and then joined into one closed contour. The
    /// right side is reversed so that it leads from the end back to the start.
    /// </summary>
    public GlyphPath OutlineOpen(GlyphPath stroke, StrokeEnd start, StrokeEnd end)
    {
        // The widths must be settled before the sides are offset, because they decide where
        // LoadStroke splits the lines.
        LoadStroke(
            stroke,
            IsShortHook(stroke, 0) ? 1 : WidthFactor(start),
            IsShortHook(stroke, stroke.Segments.Count - 1) ? 1 : WidthFactor(end)
        );
        var left = OffsetPath(1, isClosed: false);
        var right = OffsetPath(-1, isClosed: false);
        var outline = new List<PathSegment>();
        var (startLeft, startRight) = CutEnd(start, points[0], left.Start, right.Start);
        var (endLeft, endRight) = CutEnd(end, points[^1], left.End, right.End);
        Append(outline, left, startLeft, endLeft);
        outline.Add(PathSegment.Line(endRight));
        Append(outline, Reversed(right), endRight, startRight);
        outline.Add(PathSegment.Line(startLeft));
        return new GlyphPath(startLeft, outline, true);
    }

    /// <summary>
    /// Adds each segment with the width at its end. Flares change the width only near the stroke's
    /// ends; all inner points get 1.
    /// </summary>
    private void LoadStroke(GlyphPath stroke, float startFactor, float endFactor)
    {
        points.Clear();
        segments.Clear();
        widthFactors.Clear();
        points.Add(stroke.Start);
        widthFactors.Add(startFactor);
        for (int i = 0; i < stroke.Segments.Count; i++)
        {
            var from = stroke.StartOf(i);
            var segment = stroke.Segments[i];
            bool isFirst = i == 0 && startFactor != 1,
                isLast = i == stroke.Segments.Count - 1 && endFactor != 1;
            float length = Vector2.Distance(from, segment.End);
            // The flare's length as a fraction of the segment, at most half of it, so flares from
            // both ends cannot cross.
            float taper = Math.Min(WeightParameters.FlareLength / length, 0.5f);
            // Ends the starting flare at its own point. Without it the width would change along
            // the whole line.
            if (!segment.IsCurve && isFirst && taper < 0.5f)
                Add(PathSegment.Line(Vector2.Lerp(from, segment.End, taper)), 1);
            if (!segment.IsCurve && isLast && taper < 0.5f)
                Add(PathSegment.Line(Vector2.Lerp(segment.End, from, taper)), 1);
            // The segment itself comes last, after the inserted points, and supplies the remaining
            // piece up to its end.
            Add(segment, isLast ? endFactor : 1);
        }
    }

    private void Add(PathSegment segment, float widthFactor)
    {
        segments.Add(segment);
        points.Add(segment.End);
        widthFactors.Add(widthFactor);
    }

    private GlyphPath OffsetPath(int side, bool isClosed)
    {
        var edge = new PathSegment[segments.Count];
        var start = OffsetPoint(0, side, isClosed);
        var from = start;
        // Each segment starts where the one before it ended, so the side has no gaps.
        for (int i = 0; i < edge.Length; i++)
        {
            var end = OffsetPoint(i + 1, side, isClosed);
            edge[i] =
                segments[i].IsCurve || widthFactors[i] == widthFactors[i + 1]
                    ? segments[i].WithEndpoints(points[i], from, end)
                    : Flare(from, end, segments[i].StartDirection(points[i]), widensAtEnd: widthFactors[i] == 1);
            from = edge[i].End;
        }

        return new GlyphPath(start, edge, isClosed);
    }

    // the flare joins the even part of the stroke tangentially
    private static PathSegment Flare(Vector2 start, Vector2 end, Vector2 direction, bool widensAtEnd)
    {
        var along = direction * Vector2.Dot(end - start, direction);
        // What is left after removing the part along the stroke is the change in width.
        var sideways = end - start - along;
        // The control point at the wide end lies two thirds of the sideways way back, so the edge
        // swings out gradually; the other branch mirrors this for a flare at the start.
        return widensAtEnd
            ? PathSegment.Curve(start + along / 3, end - along / 3 - sideways * (2 / 3f), end)
            : PathSegment.Curve(start + along / 3 + sideways * (2 / 3f), end - along / 3, end);
    }

    private Vector2 OffsetPoint(int index, int side, bool isClosed)
    {
        int before =
            index > 0 ? index - 1
            : isClosed ? segments.Count - 1
            : 0;
        int after =
            index < segments.Count ? index
            : isClosed ? 0
            : segments.Count - 1;
        // The first point of an open stroke has nothing before it and uses its own start
        // direction, which leaves the offset unstretched.
        var incoming =
            index > 0 || isClosed
                ? segments[before].EndDirection(points[before])
                : segments[0].StartDirection(points[0]);
        var outgoing = index < segments.Count || isClosed ? segments[after].StartDirection(points[after]) : incoming;
        var direction = Vector2.Normalize(incoming + outgoing);
        // The direction turned by a quarter; side is 1 or -1 and picks the edge.
        var normal = new Vector2(-direction.Y, direction.X) * side;
        // Lengthens the offset at corners: a turn of 90 degrees gives 1 / 0.71, or 1.41 times the
        // half width. Below 0.4 the value is held, so a near reversal cannot produce a long spike.
        float stretch = Math.Max(Vector2.Dot(direction, incoming), 0.4f);
        return points[index] + normal * (HalfWidth(normal) * widthFactors[index] / stretch);
    }

    // appends one side of the stroke, extended or shortened to the cut ends
    private static void Append(List<PathSegment> outline, GlyphPath edge, Vector2 start, Vector2 end)
    {
        var from = start;
        for (int i = 0; i < edge.Segments.Count; i++)
        {
            // Only the first start and the last end differ from the edge's own points; a side with
            // a single segment has both replaced.
            outline.Add(
                edge.Segments[i]
                    .WithEndpoints(edge.StartOf(i), from, i == edge.Segments.Count - 1 ? end : edge.Segments[i].End)
            );
            from = edge.Segments[i].End;
        }
    }

    private static GlyphPath Reversed(GlyphPath path)
    {
        var reversed = new PathSegment[path.Segments.Count];
        for (int i = 0; i < reversed.Length; i++)
        {
            int from = reversed.Length - 1 - i;
            var segment = path.Segments[from];
            // A segment stores only its end, so the reversed one has to end where the original
            // began.
            var end = path.StartOf(from);
            reversed[i] = segment.IsCurve
                ? PathSegment.Curve(segment.Control2, segment.Control1, end)
                : PathSegment.Line(end);
        }

        return new GlyphPath(path.End, reversed, path.IsClosed);
    }
}
