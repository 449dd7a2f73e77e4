namespace Marchwyn.Engine;

using System.Numerics;

/// <summary>Grows a letter from its skeleton.</summary>
internal sealed class LetterBuilder(WeightRecipe recipe, SkeletonFile skeletons)
{
    // small letters whose level strokes stand close above each other
    private const string Crowded = "aegsBS35689&æœ";

    // hooks and crossbars of these begin at the stem's edge: they move outwards as the stem grows
    private const string Hooked = "fjȷlrtłŁđĐÐħŧ";

    // pairs of equal marks, which would grow into each other
    private const string Doubled = "\"”“„«»";

    private static readonly WeightRecipe Text = WeightRecipe.For(LetterWeight.Text);

    public bool Has(int letter) => skeletons.Letters.ContainsKey(letter) || Accents.Of.ContainsKey(letter);

    /// <summary>The edges of a letter, in hundredths of the cap height; overlapping, all filled areas clockwise.</summary>
    public List<LetterPath> Build(int letter, bool isRounded)
    {
        if (!Accents.Of.TryGetValue(letter, out var accented))
            return Build(letter, skeletons.Letters[letter], isRounded);

        var edges = Build(accented.Plain, skeletons.Letters[accented.Plain], isRounded);
        if (!skeletons.Accents.TryGetValue(accented.Accent, out var accent))
            return edges;
        var bounds = LetterOutline.Of(edges);
        float x = (bounds.Min.X + bounds.Max.X) / 2;
        float y = Accents.IsBelow(accented.Accent) ? 0 : bounds.Max.Y > 95 ? 100 : 75;
        foreach (var edge in Build(0, accent, isRounded))
            edges.Add(edge.Transformed(1, new Vector2(x, y)));
        return edges;
    }

    private List<LetterPath> Build(int letter, LetterPath[] strokes, bool isRounded)
    {
        bool isSmall = letter is >= 'a' and <= 'z' || char.IsLower((char)letter);
        float stem = recipe.Stem * (isSmall ? 0.97f : 1);
        float bar = recipe.Bar * (Crowded.Contains((char)letter) ? recipe.CrowdedBar : 1);
        var ink = new StrokeInk(recipe, stem, bar);
        var edges = new List<LetterPath>();
        for (int i = 0; i < strokes.Length; i++)
        {
            if (strokes[i].IsClosed)
            {
                edges.AddRange(ink.Ring(strokes[i].Moved(p => Place(letter, p, strokes, bar))));
                continue;
            }

            var start = StrokeEnds.Find(strokes, i, atStart: true);
            var end = StrokeEnds.Find(strokes, i, atStart: false);
            float shift = i >= strokes.Length / 2 && Doubled.Contains((char)letter) ? recipe.Stem - Text.Stem : 0;
            var stroke = strokes[i].Moved(p => Place(letter, p, strokes, bar) + new Vector2(shift + ArchShift(p), 0));
            edges.Add(ink.Band(IsDot(strokes[i]) ? Grown(strokes[i]) : stroke, start, end));

            float ArchShift(Vector2 point) =>
                start.Kind == EndKind.Arch && point == start.At ? Inset(start)
                : end.Kind == EndKind.Arch && point == end.At ? Inset(end) : 0;
        }

        if (!isRounded)
            return edges;
        return edges.ConvertAll(edge => CornerRounder.Round(edge, recipe.CornerRadius));
    }

    // an arch begins at the same depth below the edge of its stem, however thick that is
    private float Inset(StrokeEnd end) =>
        MathF.Sign(end.At.X - end.StemX) * ((recipe.Stem - Text.Stem) / 2 - (recipe.ArchInset - Text.ArchInset));

    // lines on which letters stand or end move inwards by half a bar, so that every weight is equally high
    private Vector2 Place(int letter, Vector2 point, LetterPath[] strokes, float bar)
    {
        if (!char.IsLetterOrDigit((char)letter) && !"&?€£$@".Contains((char)letter))
            return point;

        float top = char.IsLower((char)letter) ? 75 : 100;
        float y = point.Y + bar / 2 * (1 - 2 * Math.Clamp(point.Y / top, 0, 1));
        if (!Hooked.Contains((char)letter))
            return new Vector2(point.X, y);

        float stemX = strokes[0].StartOf(0).X;
        float outwards = Math.Clamp((point.X - stemX) / 12, -1, 1);
        return new Vector2(point.X + outwards * (recipe.Stem - Text.Stem) / 2, y);
    }

    private static bool IsDot(LetterPath stroke) =>
        stroke.Steps.Count == 1 && stroke.Start.X == stroke.End.X && MathF.Abs(stroke.End.Y - stroke.Start.Y) < 18;

    // dots on the baseline grow upwards, those of i and of the colon downwards, others both ways
    private LetterPath Grown(LetterPath dot)
    {
        float more = recipe.DotHeight - Text.DotHeight;
        float down = dot.Start.Y == 0 ? 0 : dot.End.Y is 107 or 72 ? more : more / 2;
        return new LetterPath(
            dot.Start - new Vector2(0, down), [PathStep.Line(dot.End + new Vector2(0, more - down))], false);
    }
}
