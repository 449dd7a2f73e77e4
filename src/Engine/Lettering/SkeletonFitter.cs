namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Adjusts a skeleton's points to a weight before its strokes are outlined.</summary>
internal sealed class SkeletonFitter(
    WeightParameters parameters,
    int codePoint,
    IReadOnlyList<GlyphPath> strokes,
    float bar
)
{
    // the hooks and crossbars of these start at the stem's edge, so they move outwards as it thickens
    private const string Hooked = "fjȷlrtŧłŁđĐÐħĦ€£4ŀĿ";

    // pairs of equal marks, which would otherwise merge in heavy weights
    private const string Doubled = "\"”“„«»";

    // symbols keep their height; letters are compressed so that all weights are equally tall
    private readonly bool isSymbol = !char.IsLetterOrDigit((char)codePoint) && !"&?€£$@".Contains((char)codePoint);
    private readonly float top = char.IsLower((char)codePoint) ? 75 : 100;
    private readonly bool isHooked = Hooked.Contains((char)codePoint);
    private readonly float stemX = FindStem(strokes[0]);
    private readonly float stemGrowth = (parameters.Stem - WeightParameters.Thinnest.Stem) / 2;

    public Vector2 Move(Vector2 point)
    {
        float y = isSymbol ? point.Y : point.Y + bar / 2 * (1 - 2 * Math.Clamp(point.Y / top, 0, 1));
        float outwards = isHooked ? Math.Clamp((point.X - stemX) / 12, -1, 1) : 0;
        return new Vector2(point.X + outwards * stemGrowth, y);
    }

    public GlyphPath Move(int stroke, StrokeEnd start, StrokeEnd end)
    {
        float spacing = stroke >= strokes.Count / 2 && Doubled.Contains((char)codePoint) ? 2 * stemGrowth : 0;
        return strokes[stroke]
            .Moved(point =>
            {
                bool isStart = point == start.Position,
                    isEnd = point == end.Position;
                var position = isStart && IsSlanted(start) || isEnd && IsSlanted(end) ? point : Move(point);
                position.X += spacing + (isStart ? Inset(start) : 0) + (isEnd ? Inset(end) : 0);
                return position;
            });
    }

    // a slanted stroke extends to the guide line itself, or the letter would widen with its weight
    private static bool IsSlanted(StrokeEnd end) => end is { Kind: StrokeEndKind.OnLine, IsVertical: false };

    // an arch starts at the same inset from its stem's edge, whatever the stem's thickness
    private float Inset(StrokeEnd end) =>
        end.Kind != StrokeEndKind.Arch
            ? 0
            : MathF.Sign(end.Position.X - end.StemX)
                * (stemGrowth - (parameters.ArchInset - WeightParameters.Thinnest.ArchInset));

    private static float FindStem(GlyphPath stroke)
    {
        float leftmost = stroke.Start.X;
        for (int i = 0; i < stroke.Segments.Count; i++)
        {
            if (!stroke.Segments[i].IsCurve && stroke.StartOf(i).X == stroke.Segments[i].End.X)
                return stroke.Segments[i].End.X;
            leftmost = MathF.Min(leftmost, stroke.Segments[i].End.X);
        }

        return leftmost;
    }
}
