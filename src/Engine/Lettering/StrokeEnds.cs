/*
 * Works out what the end of a stroke touches and returns it as a StrokeEnd that tells how to shape
 * it. Find measures the end itself and combines that with the closest contact that Neighbour
 * reports, or with none. Both work on their arguments alone, so ends can be examined in any order.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Classifies stroke ends by how they meet the other strokes of a skeleton.</summary>
internal static class StrokeEnds
{
    // strokes closer than this count as joined
    private const float Reach = 7.5f;

    private const int SamplesOfACurve = 12;

    // descender, baseline, x-height, the t's top, cap height, ascender
    private static readonly float[] Lines = [-29, 0, 75, 95, 100, 107];

    public static StrokeEnd Find(LetterPath[] strokes, int stroke, bool atStart)
    {
        var path = strokes[stroke];
        int step = atStart ? 0 : path.Steps.Count - 1;
        var at = atStart ? path.Start : path.End;
        var outwards = atStart
            ? -path.Steps[0].StartDirection(path.Start)
            : path.Steps[step].EndDirection(path.StartOf(step));

        // Flat ends are excluded: one leaving at 20 degrees to the horizontal has a Y of about
        // 0.34 and is not on a line, even at height 0.
        bool isOnLine = MathF.Abs(outwards.Y) > 0.5f && Lines.Any(y => MathF.Abs(y - at.Y) < 0.1f);
        if (Neighbour(strokes, stroke, step, at) is not { } other)
        {
            bool isStraight = !path.Steps[step].IsCurve;
            bool isCutLevel = isStraight && (isOnLine || MathF.Abs(outwards.Y) > 0.97f);
            return new StrokeEnd(isCutLevel ? EndKind.OnLine : EndKind.Free, at, outwards, false, at.X);
        }

        // The absolute value makes the result independent of the direction in which the other
        // stroke was drawn.
        float along = MathF.Abs(Vector2.Dot(outwards, other.Direction));
        // Two slanted strokes that share an end point, some 14 to 26 degrees off the vertical, are
        // cut level like an end on a guide line.
        bool isPoint =
            other.IsEnd && Vector2.Distance(at, other.At) < 0.1f && MathF.Abs(outwards.Y) is > 0.9f and < 0.97f;
        var kind =
            isOnLine || isPoint ? EndKind.OnLine
            : along > 0.75f && path.Steps[step].IsCurve ? EndKind.Arch
            : along < 0.35f && other.IsEnd ? EndKind.Corner
            : EndKind.Joined;
        // The contact's X is passed on as the stem's position; an end without contact passes its
        // own X instead.
        return new StrokeEnd(kind, at, outwards, true, other.At.X);
    }

    private static (Vector2 At, Vector2 Direction, bool IsEnd)? Neighbour(
        LetterPath[] strokes,
        int stroke,
        int step,
        Vector2 at
    )
    {
        (Vector2 At, Vector2 Direction, bool IsEnd)? nearest = null;
        // Shrinks with each closer hit, so the last one stored is the nearest; on a tie the
        // earlier one stays.
        float distance = Reach;
        for (int i = 0; i < strokes.Length; i++)
        {
            var other = strokes[i];
            for (int j = 0; j < other.Steps.Count; j++)
            {
                if (i == stroke && Math.Abs(j - step) < 2)
                    continue;
                var from = other.StartOf(j);
                for (int k = 0; k < SamplesOfACurve; k++)
                {
                    // Curves are compared as 12 short chords, which also supply the direction at
                    // the contact.
                    var a = other.Steps[j].At(from, k / (float)SamplesOfACurve);
                    var b = other.Steps[j].At(from, (k + 1) / (float)SamplesOfACurve);
                    float t = Math.Clamp(Vector2.Dot(at - a, b - a) / (b - a).LengthSquared(), 0, 1);
                    var place = Vector2.Lerp(a, b, t);
                    if (Vector2.Distance(place, at) >= distance)
                        continue;
                    distance = Vector2.Distance(place, at);
                    bool isEnd =
                        !other.IsClosed && Vector2.Distance(place, other.Start) < Reach
                        || !other.IsClosed && Vector2.Distance(place, other.End) < Reach;
                    nearest = (place, Vector2.Normalize(b - a), isEnd);
                }
            }
        }

        return nearest;
    }
}
