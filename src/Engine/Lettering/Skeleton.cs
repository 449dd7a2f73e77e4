namespace Marchwyn.Engine.Lettering;

/// <summary>The centre lines of a letter's or accent's strokes.</summary>
public sealed class Skeleton(GlyphPath[] strokes)
{
    // cached: classifying the ends is slow, and the same for all weights
    private readonly Lazy<(StrokeEnd Start, StrokeEnd End)[]> ends = new(() => FindEnds(strokes));

    public IReadOnlyList<GlyphPath> Strokes => strokes;

    internal (StrokeEnd Start, StrokeEnd End) EndsOf(int stroke) => ends.Value[stroke];

    private static (StrokeEnd Start, StrokeEnd End)[] FindEnds(GlyphPath[] strokes) =>
        [
            .. strokes.Select(
                (_, i) =>
                    (
                        StrokeEndClassifier.Classify(strokes, i, atStart: true),
                        StrokeEndClassifier.Classify(strokes, i, atStart: false)
                    )
            ),
        ];
}
