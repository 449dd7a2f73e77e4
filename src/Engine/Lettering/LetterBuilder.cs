namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Builds a glyph's contours from its skeleton.</summary>
internal sealed class LetterBuilder(WeightRecipe weight, SkeletonFile skeletons)
{
    // letters whose horizontal strokes are close together
    private const string Crowded = "aegsBS35689&æœ";

    // a placeholder code point for accents
    private const int Accent = 0;

    public bool Has(int letter) => skeletons.Letters.ContainsKey(letter) || Accents.Of.ContainsKey(letter);

    /// <summary>
    /// The glyph's contours, in hundredths of the cap height. They may overlap; filled areas run clockwise.
    /// </summary>
    public List<LetterPath> Build(int letter, bool isRounded)
    {
        if (!Accents.Of.TryGetValue(letter, out var accented))
            return Build(letter, skeletons.Letters[letter], isRounded);

        var edges = Build(accented.BaseLetter, skeletons.Letters[accented.BaseLetter], isRounded);
        var place = Accents.Place(accented.Accent, accented.BaseLetter, LetterOutline.Of(edges), weight);

        // heavier accents grow more in length than in thickness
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

    // symbols and strokes close to others get only a fraction of a heavy weight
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

    // shorten an exclamation mark's stem to make space for its larger dot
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
