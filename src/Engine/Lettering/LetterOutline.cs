namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>
/// A glyph's contours, in ems, y up, with the origin at the pen on the baseline. Contours may overlap; filled areas run
/// clockwise and holes counter-clockwise, so use the non-zero winding rule.
/// </summary>
public sealed record LetterOutline(IReadOnlyList<LetterPath> Edges, Vector2 Min, Vector2 Max)
{
    public static LetterOutline Empty { get; } = new([], Vector2.Zero, Vector2.Zero);

    internal static LetterOutline Of(IReadOnlyList<LetterPath> edges)
    {
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var edge in edges)
            for (int i = 0; i < edge.Steps.Count; i++)
            for (int k = 1; k <= 8; k++)
            {
                var point = edge.Steps[i].At(edge.StartOf(i), k / 8f);
                min = Vector2.Min(min, point);
                max = Vector2.Max(max, point);
            }

        return edges.Count == 0 ? Empty : new LetterOutline(edges, min, max);
    }

    internal LetterOutline Transformed(float scale, Vector2 shift) =>
        new([.. Edges.Select(edge => edge.Transformed(scale, shift))], Min * scale + shift, Max * scale + shift);
}
