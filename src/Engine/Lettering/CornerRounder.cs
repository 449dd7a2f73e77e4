namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>Takes the edge off the corners of a closed outline.</summary>
internal static class CornerRounder
{
    // gentler bends than this are part of a curve
    private const float SharpestBend = 0.35f;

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
            const float Roundness = 0.6f;
            result.Add(PathStep.Curve(
                Vector2.Lerp(step.End, corner, Roundness), Vector2.Lerp(onwards, corner, Roundness), onwards));
        }

        return new LetterPath(start, result, true);
    }

    // how much is taken away on both sides of the corner at which a step begins
    private static float CutAt(LetterPath outline, int index, float radius)
    {
        int before = (index + outline.Steps.Count - 1) % outline.Steps.Count;
        var into = outline.Steps[before].EndDirection(outline.StartOf(before));
        var onwards = outline.Steps[index].StartDirection(outline.StartOf(index));
        float bend = MathF.Acos(Math.Clamp(Vector2.Dot(into, onwards), -1, 1));
        if (bend < SharpestBend)
            return 0;
        float shortest = MathF.Min(Length(outline, before), Length(outline, index));
        return MathF.Min(radius * MathF.Tan(MathF.Min(bend, 2.4f) / 2), 0.45f * shortest);
    }

    private static float Length(LetterPath outline, int index) =>
        Vector2.Distance(outline.StartOf(index), outline.Steps[index].End);

    private static (Vector2 Start, PathStep Step) Shortened(LetterPath outline, int index, float[] cuts)
    {
        var from = outline.StartOf(index);
        var step = outline.Steps[index];
        float length = Length(outline, index);
        float first = cuts[index] / length, last = 1 - cuts[(index + 1) % cuts.Length] / length;
        return (step.At(from, first), step.Part(from, first, last));
    }
}
