/*
 * Turns the strokes of a skeleton into filled contours for one weight. An accented letter is built
 * as its base letter plus a separate accent skeleton, both through the private Build, which treats
 * one stroke at a time: it picks the stroke's weight, fits the stroke, outlines it and finally
 * rounds the corners. Dots take their own path, because they grow in height with the weight.
 * Coordinates have the baseline at 0 and y pointing up.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>Builds a glyph's contours from its skeleton.</summary>
internal sealed class GlyphBuilder(WeightParameters weight, SkeletonFile skeletons)
{
    // letters whose horizontal strokes are close together
    private const string CrowdedLetters = "aegsBS35689&æœ";

    // a placeholder code point for accents
    private const int Accent = 0;

    public bool Has(int codePoint) =>
        skeletons.Letters.ContainsKey(codePoint) || Accents.Decompositions.ContainsKey(codePoint);

    /// <summary>
    /// The glyph's contours, in hundredths of the cap height. They may overlap; filled areas run clockwise.
    /// </summary>
    public List<GlyphPath> Build(int codePoint, bool isRounded)
    {
        // The decomposition is looked up first, so an accented letter never uses a skeleton of its
        // own. Call this only if Has is true for the code point, since the lookups below expect an
        // entry.
        if (!Accents.Decompositions.TryGetValue(codePoint, out var accented))
            return Build(codePoint, skeletons.Letters[codePoint], isRounded);

        var contours = Build(accented.BaseLetter, skeletons.Letters[accented.BaseLetter], isRounded);
        // The accent is placed by the base letter's outline in this weight, so the base has to be
        // built first.
        var origin = Accents.GetOrigin(
            accented.Accent,
            accented.BaseLetter,
            GlyphOutline.FromContours(contours),
            weight
        );

        // heavier accents grow more in length than in thickness
        float size = weight.Interpolate(1, 1.15f);
        contours.AddRange(
            Build(Accent, skeletons.Accents[accented.Accent], isRounded)
                .Select(contour => contour.Transformed(size, origin))
        );
        return contours;
    }

    private List<GlyphPath> Build(int codePoint, Skeleton skeleton, bool isRounded)
    {
        bool isLowercase = char.IsLower((char)codePoint);
        var contours = new List<GlyphPath>();
        var strokes = skeleton.Strokes;
        for (int i = 0; i < strokes.Count; i++)
        {
            bool isDot = IsDot(strokes[i]);
            // The fraction is chosen per stroke: 'Q' has stroke 0 at full weight and stroke 1 at
            // 0.3. Reordering the strokes of a skeleton would therefore change which one is
            // thinned.
            var parameters = weight.Lightened(WeightFraction(codePoint, i, isDot));
            parameters = codePoint == Accent ? parameters with { Flare = 1 } : parameters;
            float bar = parameters.Bar * (CrowdedLetters.Contains((char)codePoint) ? parameters.CrowdedBar : 1);
            var outliner = new StrokeOutliner(parameters, parameters.Stem * (isLowercase ? 0.97f : 1), bar);
            // The fitter gets the full weight, but the bar thickness of this stroke, already
            // reduced for crowded letters.
            var fitter = new SkeletonFitter(weight, codePoint, strokes, bar);
            if (strokes[i].IsClosed)
            {
                // A closed stroke has no ends to shape and can yield several contours, so it skips
                // the rest of the loop.
                contours.AddRange(outliner.OutlineClosed(strokes[i].Moved(fitter.Move)));
                continue;
            }

            var (start, end) = skeleton.EndsOf(i);
            // The pattern covers both marks before && applies, so the dot of either is left alone.
            // Shortening comes first because the fitter and the outliner both need the final ends.
            if (codePoint is '!' or '¡' && !isDot)
                (start, end) = ShortenStem(codePoint, start, end);
            contours.Add(
                isDot
                    ? Dot(outliner, start, end, parameters)
                    : outliner.OutlineOpen(fitter.Move(i, start, end), start, end)
            );
        }

        // Every stroke is rounded with the radius of the full weight, even if it was lightened.
        return isRounded ? contours.ConvertAll(contour => CornerRounder.Round(contour, weight.CornerRadius)) : contours;
    }

    // symbols and strokes close to others get only a fraction of a heavy weight
    private static float WeightFraction(int codePoint, int stroke, bool isDot) =>
        codePoint switch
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
    private (StrokeEnd Start, StrokeEnd End) ShortenStem(int codePoint, StrokeEnd start, StrokeEnd end)
    {
        // '!' stands on its dot, so the lower end of its stem moves up; '¡' hangs from its dot, so
        // the upper end moves down. This relies on stems being drawn from bottom to top.
        var offset = new Vector2(0, weight.Interpolate(0, 5));
        return codePoint == '!'
            ? (start with { Position = start.Position + offset }, end)
            : (start, end with { Position = end.Position - offset });
    }

    /// <summary>
    /// A dot is a single, exactly vertical segment shorter than 18: one from y = 0 to 12 counts,
    /// one from 0 to 20 is a stem.
    /// </summary>
    private static bool IsDot(GlyphPath stroke) =>
        stroke.Segments.Count == 1 && stroke.Start.X == stroke.End.X && MathF.Abs(stroke.End.Y - stroke.Start.Y) < 18;

    // dots on the baseline grow upwards, those of i and of the colon downwards, others both ways
    private static GlyphPath Dot(StrokeOutliner outliner, StrokeEnd bottom, StrokeEnd top, WeightParameters parameters)
    {
        // With an extra height of 6, a dot from 0 to 12 becomes 0 to 18, one from 63 to 75 becomes
        // 57 to 75, and one from 40 to 52 becomes 37 to 55. The tops 107, 72 and 75 are compared
        // exactly, so a skeleton that misses them slightly grows both ways.
        float extraHeight = parameters.DotHeight - WeightParameters.Thinnest.DotHeight;
        float down =
            bottom.Position.Y is >= 0 and < 15 ? 0
            : top.Position.Y is 107 or 72 or 75 ? extraHeight
            : extraHeight / 2;
        // The start of the stroke is taken as its bottom, so dots must be drawn upwards, or they
        // would shrink instead of growing.
        bottom = bottom with { Position = bottom.Position - new Vector2(0, down) };
        top = top with { Position = top.Position + new Vector2(0, extraHeight - down) };
        return outliner.OutlineOpen(
            new GlyphPath(bottom.Position, [PathSegment.Line(top.Position)], false),
            bottom,
            top
        );
    }
}
