/*
 * Turns centre lines into filled contours whose thickness depends on direction: stem for vertical
 * strokes, bar for horizontal ones, and a blend between. Ring handles closed strokes and Band open
 * ones. Both first call Begin, which loads the stroke into the shared lists points, steps and
 * amounts; Edge then offsets those lists to either side through EdgePoint. Band also has Cut trim
 * the ends before it joins both sides into one contour. Each call overwrites the lists, so an
 * instance works on one stroke at a time.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Converts a stroke's centre line into an outline with thickness.</summary>
internal sealed partial class StrokeInk(WeightRecipe recipe, float stem, float bar)
{
    private const float SmallestHole = 5;

    /// <summary>
    /// After Begin, points and amounts hold one entry more than steps: step i runs from points[i]
    /// to points[i + 1], with the relative widths at the same indices.
    /// </summary>
    private readonly List<Vector2> points = [];
    private readonly List<PathStep> steps = [];
    private readonly List<float> amounts = [];

    /// <summary>Half the thickness of a stroke with this normal.</summary>
    public float Half(Vector2 normal) =>
        0.5f * MathF.Sqrt(stem * stem * normal.X * normal.X + bar * bar * normal.Y * normal.Y);

    /// <summary>Outlines a closed stroke: an outer contour and a reversed inner one.</summary>
    public IEnumerable<LetterPath> Ring(LetterPath stroke)
    {
        Begin(stroke, 1, 1);
        // Makes the last point exactly equal to the first, so that both get the same offset and
        // the contour closes without a gap.
        points[^1] = points[0];
        var left = Edge(1, isClosed: true);
        var right = Reversed(Edge(-1, isClosed: true));

        // a ring whose hole would be too small becomes a dot
        return Width(stroke) > stem + SmallestHole ? [left, right] : [Width(left) > Width(right) ? left : right];
    }

    /// <summary>
    /// Measures between the ends of steps only; a curve that bulges beyond its ends is not counted.
    /// </summary>
    private static float Width(LetterPath ring) =>
        ring.Steps.Max(step => step.End.X) - ring.Steps.Min(step => step.End.X);

    /// <summary>
    /// The contour runs along the left side, across the end, back along the right side and across
    /// the start. Begin has to come first, because Cut is given the loaded end points.
    /// </summary>
    public LetterPath Band(LetterPath stroke, StrokeEnd start, StrokeEnd end)
    {
        // An amount of 1 switches the flare off, which keeps hooks at an even width.
        Begin(stroke, IsHook(stroke, 0) ? 1 : Amount(start), IsHook(stroke, stroke.Steps.Count - 1) ? 1 : Amount(end));
        var left = Edge(1, isClosed: false);
        var right = Edge(-1, isClosed: false);
        var outline = new List<PathStep>();
        var (startLeft, startRight) = Cut(start, points[0], left.Start, right.Start);
        var (endLeft, endRight) = Cut(end, points[^1], left.End, right.End);
        Append(outline, left, startLeft, endLeft);
        outline.Add(PathStep.Line(endRight));
        Append(outline, Reversed(right), endRight, startRight);
        outline.Add(PathStep.Line(startLeft));
        return new LetterPath(startLeft, outline, true);
    }

    private void Begin(LetterPath stroke, float startAmount, float endAmount)
    {
        points.Clear();
        steps.Clear();
        amounts.Clear();
        points.Add(stroke.Start);
        amounts.Add(startAmount);
        for (int i = 0; i < stroke.Steps.Count; i++)
        {
            var from = stroke.StartOf(i);
            var step = stroke.Steps[i];
            bool isFirst = i == 0 && startAmount != 1,
                isLast = i == stroke.Steps.Count - 1 && endAmount != 1;
            float length = Vector2.Distance(from, step.End);
            // The share of the step taken up by the flare. At the cap of 0.5 no extra point is
            // inserted, and the width changes over the whole step.
            float taper = Math.Min(WeightRecipe.FlareLength / length, 0.5f);
            // With a taper of 0.2, a line flared at both ends becomes three pieces covering 0.2,
            // 0.6 and 0.2 of its length, the middle one even.
            if (!step.IsCurve && isFirst && taper < 0.5f)
                Add(PathStep.Line(Vector2.Lerp(from, step.End, taper)), 1);
            if (!step.IsCurve && isLast && taper < 0.5f)
                Add(PathStep.Line(Vector2.Lerp(step.End, from, taper)), 1);
            Add(step, isLast ? endAmount : 1);
        }
    }

    private void Add(PathStep step, float amount)
    {
        steps.Add(step);
        points.Add(step.End);
        amounts.Add(amount);
    }

    private LetterPath Edge(int side, bool isClosed)
    {
        var edge = new PathStep[steps.Count];
        var start = EdgePoint(0, side, isClosed);
        var from = start;
        for (int i = 0; i < edge.Length; i++)
        {
            var end = EdgePoint(i + 1, side, isClosed);
            // Curves keep their shape between the moved end points whatever their widths; only a
            // straight step whose width changes is replaced by a flare.
            edge[i] =
                steps[i].IsCurve || amounts[i] == amounts[i + 1]
                    ? steps[i].Between(points[i], from, end)
                    : Flare(from, end, steps[i].StartDirection(points[i]), widensAtEnd: amounts[i] == 1);
            from = edge[i].End;
        }

        return new LetterPath(start, edge, isClosed);
    }

    // the flare joins the even part of the stroke tangentially
    private static PathStep Flare(Vector2 start, Vector2 end, Vector2 direction, bool widensAtEnd)
    {
        // Splits the way into a part along the stroke and a part across it. For a way of (3, 9)
        // and direction (0, 1), widening at the end puts the control points at (0, 3) and (1, 6),
        // so the curve leaves straight up.
        var along = direction * Vector2.Dot(end - start, direction);
        var aside = end - start - along;
        return widensAtEnd
            ? PathStep.Curve(start + along / 3, end - along / 3 - aside * (2 / 3f), end)
            : PathStep.Curve(start + along / 3 + aside * (2 / 3f), end - along / 3, end);
    }

    /// <summary>
    /// Offsets a point along the normal of the averaged direction. At an open end both directions
    /// are the same, so the offset is square to the stroke; a closed stroke wraps round to its
    /// other end.
    /// </summary>
    private Vector2 EdgePoint(int index, int side, bool isClosed)
    {
        int before =
            index > 0 ? index - 1
            : isClosed ? steps.Count - 1
            : 0;
        int after =
            index < steps.Count ? index
            : isClosed ? 0
            : steps.Count - 1;
        var into =
            index > 0 || isClosed ? steps[before].EndDirection(points[before]) : steps[0].StartDirection(points[0]);
        var onwards = index < steps.Count || isClosed ? steps[after].StartDirection(points[after]) : into;
        var direction = Vector2.Normalize(into + onwards);
        var normal = new Vector2(-direction.Y, direction.X) * side;
        // The cosine of half the turn: a right-angled corner gives 0.71 and moves the point 1.41
        // times as far, which keeps both sides at full thickness. The floor of 0.4 limits sharp
        // corners to 2.5 times.
        float stretch = Math.Max(Vector2.Dot(direction, into), 0.4f);
        return points[index] + normal * (Half(normal) * amounts[index] / stretch);
    }

    // appends one side of the stroke, extended or shortened to the cut ends
    private static void Append(List<PathStep> outline, LetterPath edge, Vector2 start, Vector2 end)
    {
        var from = start;
        for (int i = 0; i < edge.Steps.Count; i++)
        {
            outline.Add(
                edge.Steps[i].Between(edge.StartOf(i), from, i == edge.Steps.Count - 1 ? end : edge.Steps[i].End)
            );
            from = edge.Steps[i].End;
        }
    }

    private static LetterPath Reversed(LetterPath path)
    {
        var back = new PathStep[path.Steps.Count];
        for (int i = 0; i < back.Length; i++)
        {
            int from = back.Length - 1 - i;
            var step = path.Steps[from];
            var end = path.StartOf(from);
            // Walked backwards, a curve meets its second control point first, so the two are
            // swapped.
            back[i] = step.IsCurve ? PathStep.Curve(step.Control2, step.Control1, end) : PathStep.Line(end);
        }

        return new LetterPath(path.End, back, path.IsClosed);
    }
}
