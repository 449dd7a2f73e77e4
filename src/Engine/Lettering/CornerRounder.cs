namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Rounds the corners of a closed outline.</summary>
internal static class CornerRounder
{
    // smaller angles are part of a curve, not corners
    private const float LeastBend = 0.35f;

    private const float MostBend = 2.6f;

    public static LetterPath Round(LetterPath outline, float radius)
    {
        int count = outline.Steps.Count;
        var cuts = new float[count];
        for (int i = 0; i < count; i++)
            cuts[i] = CutAt(outline, i, radius);

        var result = new List<PathStep>();
        var start = Shortened(outline, 0, cuts).Start;
        for (int i = 0; i < count; i++)
        {
            var (from, step) = Shortened(outline, i, cuts);
            result.Add(step);
            int next = (i + 1) % count;
            if (cuts[next] == 0)
                continue;
            var corner = outline.Steps[i].End;
            var onwards = Shortened(outline, next, cuts).Start;
            float bend = BendAt(outline, next);
            float roundness = 4 / 3f * MathF.Tan(bend / 4) / MathF.Tan(bend / 2);
            result.Add(
                PathStep.Curve(
                    Vector2.Lerp(step.End, corner, roundness),
                    Vector2.Lerp(onwards, corner, roundness),
                    onwards
                )
            );
        }

        return new LetterPath(start, result, true);
    }

    // the length cut from both sides of the corner at the start of a segment
    private static float CutAt(LetterPath outline, int index, float radius)
    {
        float bend = BendAt(outline, index);
        if (bend < LeastBend)
            return 0;
        int before = Before(outline, index),
            after = (index + 1) % outline.Steps.Count;
        float room = MathF.Min(Room(before, before), Room(index, after));
        return MathF.Min(radius * MathF.Tan(bend / 2), room);

        // two corners share the segment between them
        float Room(int step, int otherCorner) =>
            Length(outline, step) * (BendAt(outline, otherCorner) < LeastBend ? 0.95f : 0.48f);
    }

    private static float BendAt(LetterPath outline, int index)
    {
        int before = Before(outline, index);
        var into = outline.Steps[before].EndDirection(outline.StartOf(before));
        var onwards = outline.Steps[index].StartDirection(outline.StartOf(index));
        return MathF.Min(MathF.Acos(Math.Clamp(Vector2.Dot(into, onwards), -1, 1)), MostBend);
    }

    private static int Before(LetterPath outline, int index) => (index + outline.Steps.Count - 1) % outline.Steps.Count;

    private static float Length(LetterPath outline, int index) =>
        Vector2.Distance(outline.StartOf(index), outline.Steps[index].End);

    private static (Vector2 Start, PathStep Step) Shortened(LetterPath outline, int index, float[] cuts)
    {
        var from = outline.StartOf(index);
        var step = outline.Steps[index];
        float length = Length(outline, index);
        float first = cuts[index] / length,
            last = 1 - cuts[(index + 1) % cuts.Length] / length;
        return (step.At(from, first), step.Part(from, first, last));
    }
}
