/*
 * Decides how one end of a stroke is finished from what lies near it. Classify takes the end's
 * position and outward direction, asks FindNeighbour for the nearest contact with the skeleton,
 * and weighs that contact, the guide lines and the angle to pick a StrokeEndKind. No state is kept
 * between calls, and the strokes are only read.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Classifies stroke ends by how they meet the other strokes of a skeleton.</summary>
internal static class StrokeEndClassifier
{
    // strokes closer than this count as joined
    private const float JoinDistance = 7.5f;

    private const int SamplesPerCurve = 12;

    // descender, baseline, x-height, the t's top, cap height, ascender
    private static readonly float[] GuideLines = [-29, 0, 75, 95, 100, 107];

    public static StrokeEnd Classify(GlyphPath[] strokes, int stroke, bool atStart)
    {
        var path = strokes[stroke];
        int segment = atStart ? 0 : path.Segments.Count - 1;
        var point = atStart ? path.Start : path.End;
        // The start direction runs into the stroke, so it is negated; at both ends the result then
        // points away from the stroke.
        var outwards = atStart
            ? -path.Segments[0].StartDirection(path.Start)
            : path.Segments[segment].EndDirection(path.StartOf(segment));

        bool isOnLine = MathF.Abs(outwards.Y) > 0.5f && GuideLines.Any(y => MathF.Abs(y - point.Y) < 0.1f);
        if (FindNeighbour(strokes, stroke, segment, point) is not { } other)
        {
            bool isStraight = !path.Segments[segment].IsCurve;
            // A free straight end that is almost vertical is cut level even off the guide lines,
            // while a free curved end stays Free even on one.
            bool isCutHorizontally = isStraight && (isOnLine || MathF.Abs(outwards.Y) > 0.97f);
            return new StrokeEnd(
                isCutHorizontally ? StrokeEndKind.OnLine : StrokeEndKind.Free,
                point,
                outwards,
                false,
                point.X
            );
        }

        float alignment = MathF.Abs(Vector2.Dot(outwards, other.Direction));
        bool isApex =
            other.IsEnd && Vector2.Distance(point, other.At) < 0.1f && MathF.Abs(outwards.Y) is > 0.9f and < 0.97f;
        // The first match wins, so a guide line outranks the angle. Otherwise an alignment of 0.9
        // on a curve gives Arch, 0.2 against another stroke's end gives Corner, and 0.5 gives
        // Joined.
        var kind =
            isOnLine || isApex ? StrokeEndKind.OnLine
            : alignment > 0.75f && path.Segments[segment].IsCurve ? StrokeEndKind.Arch
            : alignment < 0.35f && other.IsEnd ? StrokeEndKind.Corner
            : StrokeEndKind.Joined;
        return new StrokeEnd(kind, point, outwards, true, other.At.X);
    }

    private static (Vector2 At, Vector2 Direction, bool IsEnd)? FindNeighbour(
        GlyphPath[] strokes,
        int stroke,
        int segment,
        Vector2 point
    )
    {
        (Vector2 At, Vector2 Direction, bool IsEnd)? nearest = null;
        float distance = JoinDistance;
        for (int i = 0; i < strokes.Length; i++)
        {
            var other = strokes[i];
            for (int j = 0; j < other.Segments.Count; j++)
            {
                // The end's own segment and its direct neighbours touch it by construction and
                // would hide real contacts; more distant segments of the same stroke still count.
                if (i == stroke && Math.Abs(j - segment) < 2)
                    continue;
                var from = other.StartOf(j);
                for (int k = 0; k < SamplesPerCurve; k++)
                {
                    var a = other.Segments[j].At(from, k / (float)SamplesPerCurve);
                    var b = other.Segments[j].At(from, (k + 1) / (float)SamplesPerCurve);
                    // Projects the point onto the chord from a to b; clamping keeps the result
                    // between the two samples.
                    float t = Math.Clamp(Vector2.Dot(point - a, b - a) / (b - a).LengthSquared(), 0, 1);
                    var closest = Vector2.Lerp(a, b, t);
                    if (Vector2.Distance(closest, point) >= distance)
                        continue;
                    distance = Vector2.Distance(closest, point);
                    // A closed stroke has no ends, so touching it near its start never counts as
                    // meeting an end.
                    bool isEnd =
                        !other.IsClosed && Vector2.Distance(closest, other.Start) < JoinDistance
                        || !other.IsClosed && Vector2.Distance(closest, other.End) < JoinDistance;
                    nearest = (closest, Vector2.Normalize(b - a), isEnd);
                }
            }
        }

        return nearest;
    }
}
