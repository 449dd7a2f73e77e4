namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Grows a letter from its skeleton.</summary>
internal sealed class LetterBuilder(WeightRecipe weight, SkeletonFile skeletons)
{
    // small letters whose level strokes stand close above each other
    private const string Crowded = "aegsBS35689&æœ";

    // stands for the accents, which are no letters of their own
    private const int Accent = 0;

    public bool Has(int letter) => skeletons.Letters.ContainsKey(letter) || Accents.Of.ContainsKey(letter);

    /// <summary>The edges of a letter, in hundredths of the cap height; overlapping, all filled areas clockwise.</summary>
    public List<LetterPath> Build(int letter, bool isRounded)
    {
        if (!Accents.Of.TryGetValue(letter, out var accented))
            return Build(letter, skeletons.Letters[letter], isRounded);

        var edges = Build(accented.Plain, skeletons.Letters[accented.Plain], isRounded);
        var place = Accents.Place(accented.Accent, accented.Plain, LetterOutline.Of(edges), weight);

        // accents grow with the weight in length more than in thickness
        float size = weight.Pick(1, 1.15f);
        edges.AddRange(
            Build(Accent, skeletons.Accents[accented.Accent], isRounded).Select(edge => edge.Transformed(size, place))
        );
        return edges;
    }

    private List<LetterPath> Build(int letter, Skeleton skeleton, bool isRounded)
    {
        bool isSmall = char.IsLower((char)letter);
        var edges = new List<LetterPath>();
        var strokes = skeleton.Strokes;
        for (int i = 0; i < strokes.Count; i++)
        {
            bool isDot = IsDot(strokes[i]);
            var recipe = weight.Lightened(Heaviness(letter, i, isDot));
            recipe = letter == Accent ? recipe with { Flare = 1 } : recipe;
            float bar = recipe.Bar * (Crowded.Contains((char)letter) ? recipe.CrowdedBar : 1);
            var ink = new StrokeInk(recipe, recipe.Stem * (isSmall ? 0.97f : 1), bar);
            var place = new LetterPlacing(weight, letter, strokes, bar);
            if (strokes[i].IsClosed)
            {
                edges.AddRange(ink.Ring(strokes[i].Moved(place.Move)));
                continue;
            }

            var (start, end) = skeleton.EndsOf(i);
            if (letter is '!' or '¡' && !isDot)
                (start, end) = Shorter(letter, start, end);
            edges.Add(isDot ? Dot(ink, start, end, recipe) : ink.Band(place.Move(i, start, end), start, end));
        }

        return isRounded ? edges.ConvertAll(edge => CornerRounder.Round(edge, weight.CornerRadius)) : edges;
    }

    // signs and strokes that stand close to others take on less of a heavy weight than letters do
    private static float Heaviness(int letter, int stroke, bool isDot) =>
        letter switch
        {
            'ø' or 'Ø' or 'Q' when stroke == 1 => 0.3f,
            'Ħ' when stroke == 3 => 0.1f,
            'đ' or 'ł' or 'ð' or 'Ł' or 'Đ' or 'ħ' or 'Ŧ' or 'ŧ' or 'Ǥ' or 'ǥ' when stroke > 0 => 0.7f,
            '#' or '*' or '%' or '@' or '~' or '`' or '´' => 0.3f,
            Accent => isDot ? 0.4f : 0.1f,
            '°' or '«' or '»' or '‹' or '›' => 0.45f,
            '\'' or '"' or '’' or '”' or '‘' or '“' or '‚' or '„' or ',' => 0.5f,
            ';' when stroke == 0 => 0.5f,
            '+'
            or '−'
            or '×'
            or '÷'
            or '='
            or '<'
            or '>'
            or '/'
            or '\\'
            or '('
            or ')'
            or '['
            or ']'
            or '|'
            or '{'
            or '}'
            or '^' => 0.6f,
            '€' or '£' or '$' or '¥' or '¢' or '4' => 0.8f,
            _ => 1,
        };

    // the stem of an exclamation mark makes room for its growing dot
    private (StrokeEnd Start, StrokeEnd End) Shorter(int letter, StrokeEnd start, StrokeEnd end)
    {
        var by = new Vector2(0, weight.Pick(0, 5));
        return letter == '!' ? (start with { At = start.At + by }, end) : (start, end with { At = end.At - by });
    }

    private static bool IsDot(LetterPath stroke) =>
        stroke.Steps.Count == 1 && stroke.Start.X == stroke.End.X && MathF.Abs(stroke.End.Y - stroke.Start.Y) < 18;

    // dots on the baseline grow upwards, those of i and of the colon downwards, others both ways
    private static LetterPath Dot(StrokeInk ink, StrokeEnd bottom, StrokeEnd top, WeightRecipe recipe)
    {
        float more = recipe.DotHeight - WeightRecipe.Thinnest.DotHeight;
        float down =
            bottom.At.Y is >= 0 and < 15 ? 0
            : top.At.Y is 107 or 72 or 75 ? more
            : more / 2;
        bottom = bottom with { At = bottom.At - new Vector2(0, down) };
        top = top with { At = top.At + new Vector2(0, more - down) };
        return ink.Band(new LetterPath(bottom.At, [PathStep.Line(top.At)], false), bottom, top);
    }
}
