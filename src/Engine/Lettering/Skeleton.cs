namespace Marchwyn.Engine.Lettering;

/// <summary>The centre lines of a letter's or accent's strokes.</summary>
public sealed class Skeleton(LetterPath[] strokes)
{
    // cached: classifying the ends is slow, and the same for all weights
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
