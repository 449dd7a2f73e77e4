namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>A path of lines and curves: a skeleton's stroke or a glyph's contour.</summary>
public sealed record LetterPath(Vector2 Start, IReadOnlyList<PathStep> Steps, bool IsClosed)
{
    /// <summary>The start point of a segment.</summary>
    public Vector2 StartOf(int step) => step == 0 ? Start : Steps[step - 1].End;

    public Vector2 End => Steps[^1].End;

    /// <summary>The path with its end points mapped; curves keep their shape.</summary>
    public LetterPath Moved(Func<Vector2, Vector2> move)
    {
        var steps = new PathStep[Steps.Count];
        var start = move(Start);
        var from = start;
        for (int i = 0; i < steps.Length; i++)
        {
            steps[i] = Steps[i].Between(StartOf(i), from, move(Steps[i].End));
            from = steps[i].End;
        }

        return new LetterPath(start, steps, IsClosed);
    }

    internal LetterPath Transformed(float scale, Vector2 shift) =>
        new(
            Start * scale + shift,
            [
                .. Steps.Select(step =>
                    step with
                    {
                        Control1 = step.Control1 * scale + shift,
                        Control2 = step.Control2 * scale + shift,
                        End = step.End * scale + shift,
                    }
                ),
            ],
            IsClosed
        );
}
