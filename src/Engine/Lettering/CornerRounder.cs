/*
 * Replaces each sharp corner with a curve that approximates a circular arc. Round first finds how
 * much to cut at every corner, because a shortened segment depends on the cuts at both of its
 * ends. It then emits each shortened segment, followed by a curve to the next one if that corner
 * was cut. Indices wrap around, so the outline has to be closed.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Rounds the corners of a closed outline.</summary>
internal static class CornerRounder
{
    // smaller angles are part of a curve, not corners
    private const float MinAngle = 0.35f;

    /// <summary>
    /// The tangent of half the angle runs away as a turn nears π. This cap keeps a cut below about
    /// 3.6 times the radius.
    /// </summary>
    private const float MaxAngle = 2.6f;

    public static GlyphPath Round(GlyphPath outline, float radius)
    {
        int count = outline.Segments.Count;
        var cuts = new float[count];
        for (int i = 0; i < count; i++)
            cuts[i] = CutLengthAt(outline, i, radius);

        var result = new List<PathSegment>();
        var start = Shortened(outline, 0, cuts).Start;
        // The last pass has next = 0, so its curve ends at the start point computed above and
        // closes the outline.
        for (int i = 0; i < count; i++)
        {
            var (from, segment) = Shortened(outline, i, cuts);
            result.Add(segment);
            int next = (i + 1) % count;
            if (cuts[next] == 0)
                continue;
            var corner = outline.Segments[i].End;
            var outgoing = Shortened(outline, next, cuts).Start;
            float angle = AngleAt(outline, next);
            // The usual handle length for drawing an arc as a cubic curve, as a fraction of the
            // way to the corner. A right angle gives about 0.55.
            float roundness = 4 / 3f * MathF.Tan(angle / 4) / MathF.Tan(angle / 2);
            result.Add(
                PathSegment.Curve(
                    Vector2.Lerp(segment.End, corner, roundness),
                    Vector2.Lerp(outgoing, corner, roundness),
                    outgoing
                )
            );
        }

        return new GlyphPath(start, result, true);
    }

    // the length cut from both sides of the corner at the start of a segment
    private static float CutLengthAt(GlyphPath outline, int index, float radius)
    {
        float angle = AngleAt(outline, index);
        if (angle < MinAngle)
            return 0;
        int before = PreviousIndex(outline, index),
            after = (index + 1) % outline.Segments.Count;
        // Both sides lose the same length, so the shorter one decides. At 0.48 each, two cuts on
        // one segment still leave 4% of it. For a right angle with radius 6 between segments of
        // length 10 whose other corners are also rounded, the cut is min(6, 4.8) = 4.8.
        float available = MathF.Min(AvailableLength(before, before), AvailableLength(index, after));
        return MathF.Min(radius * MathF.Tan(angle / 2), available);

        // two corners share the segment between them
        float AvailableLength(int segment, int otherCorner) =>
            Length(outline, segment) * (AngleAt(outline, otherCorner) < MinAngle ? 0.95f : 0.48f);
    }

    private static float AngleAt(GlyphPath outline, int index)
    {
        int before = PreviousIndex(outline, index);
        var incoming = outline.Segments[before].EndDirection(outline.StartOf(before));
        var outgoing = outline.Segments[index].StartDirection(outline.StartOf(index));
        // The angle is the change of direction, 0 for a straight join. Rounding errors can push
        // the dot product just past 1, where Acos would return NaN, hence the clamp.
        return MathF.Min(MathF.Acos(Math.Clamp(Vector2.Dot(incoming, outgoing), -1, 1)), MaxAngle);
    }

    private static int PreviousIndex(GlyphPath outline, int index) =>
        (index + outline.Segments.Count - 1) % outline.Segments.Count;

    private static float Length(GlyphPath outline, int index) =>
        Vector2.Distance(outline.StartOf(index), outline.Segments[index].End);

    private static (Vector2 Start, PathSegment Segment) Shortened(GlyphPath outline, int index, float[] cuts)
    {
        var from = outline.StartOf(index);
        var segment = outline.Segments[index];
        float length = Length(outline, index);
        // Turns lengths into curve parameters by dividing by the chord, which must not be zero.
        // This is exact for lines and approximate for curves.
        float first = cuts[index] / length,
            last = 1 - cuts[(index + 1) % cuts.Length] / length;
        return (segment.At(from, first), segment.Slice(from, first, last));
    }
}
