namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Adjusts a skeleton's points to a weight before its strokes are outlined.</summary>
internal sealed class LetterPlacing(WeightRecipe recipe, int letter, IReadOnlyList<LetterPath> strokes, float bar)
{
    // the hooks and crossbars of these start at the stem's edge, so they move outwards as it thickens
    private const string Hooked = "fjȷlrtŧłŁđĐÐħĦ€£4ŀĿ";

    // pairs of equal marks, which would otherwise merge in heavy weights
    private const string Doubled = "\"”“„«»";

    // symbols keep their height; letters are compressed so that all weights are equally tall
    private readonly bool isFree = !char.IsLetterOrDigit((char)letter) && !"&?€£$@".Contains((char)letter);
    private readonly float top = char.IsLower((char)letter) ? 75 : 100;
    private readonly bool isHooked = Hooked.Contains((char)letter);
    private readonly float stemX = FindStem(strokes[0]);
    private readonly float stemGrowth = (recipe.Stem - WeightRecipe.Thinnest.Stem) / 2;

    public Vector2 Move(Vector2 point)
    {
        float y = isFree ? point.Y : point.Y + bar / 2 * (1 - 2 * Math.Clamp(point.Y / top, 0, 1));
        float outwards = isHooked ? Math.Clamp((point.X - stemX) / 12, -1, 1) : 0;
        return new Vector2(point.X + outwards * stemGrowth, y);
    }

    public LetterPath Move(int stroke, StrokeEnd start, StrokeEnd end)
    {
        float aside = stroke >= strokes.Count / 2 && Doubled.Contains((char)letter) ? 2 * stemGrowth : 0;
        return strokes[stroke]
            .Moved(point =>
            {
                bool isStart = point == start.At,
                    isEnd = point == end.At;
                var place = isStart && IsSlanted(start) || isEnd && IsSlanted(end) ? point : Move(point);
                place.X += aside + (isStart ? Inset(start) : 0) + (isEnd ? Inset(end) : 0);
                return place;
            });
    }

    // a slanted stroke extends to the guide line itself, or the letter would widen with its weight
    private static bool IsSlanted(StrokeEnd end) => end is { Kind: EndKind.OnLine, IsUpright: false };

    // an arch starts at the same inset from its stem's edge, whatever the stem's thickness
    private float Inset(StrokeEnd end) =>
        end.Kind != EndKind.Arch
            ? 0
            : MathF.Sign(end.At.X - end.StemX) * (stemGrowth - (recipe.ArchInset - WeightRecipe.Thinnest.ArchInset));

    private static float FindStem(LetterPath stroke)
    {
        float leftmost = stroke.Start.X;
        for (int i = 0; i < stroke.Steps.Count; i++)
        {
            if (!stroke.Steps[i].IsCurve && stroke.StartOf(i).X == stroke.Steps[i].End.X)
                return stroke.Steps[i].End.X;
            leftmost = MathF.Min(leftmost, stroke.Steps[i].End.X);
        }

        return leftmost;
    }
}
