namespace Marchwyn.Engine.Lettering;

/// <summary>The strokes of a letter or accent before they have any thickness.</summary>
public sealed class Skeleton(LetterPath[] strokes)
{
    // how the strokes meet is the same for all weights, and slow to find out
    private readonly Lazy<(StrokeEnd Start, StrokeEnd End)[]> ends = new(() => FindEnds(strokes));

    public IReadOnlyList<LetterPath> Strokes => strokes;

    internal (StrokeEnd Start, StrokeEnd End) EndsOf(int stroke) => ends.Value[stroke];

    private static (StrokeEnd Start, StrokeEnd End)[] FindEnds(LetterPath[] strokes) =>
        [
            .. strokes.Select(
                (_, i) => (StrokeEnds.Find(strokes, i, atStart: true), StrokeEnds.Find(strokes, i, atStart: false))
            ),
        ];
}
