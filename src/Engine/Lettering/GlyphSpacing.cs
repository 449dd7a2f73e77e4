/*
 * Computes the air beside a character and the shift between two neighbours, for any weight. Left
 * and right bearings share one calculation, which looks the character up in the lists for that
 * side and blends between a value for thin and one for heavy weights. Kerning ignores the weight:
 * it reads a table that is filled once from the pair list, when the class is initialised.
 */
namespace Marchwyn.Engine.Lettering;

/// <summary>Side bearings and kerning, in hundredths of the cap height.</summary>
internal static class GlyphSpacing
{
    // letters by the shape of each side; unlisted ones are round
    private const string StraightLeft = "BDEFHIKLMNPRUbhiıklmnpruÞþßẞĦħĐÐŊŋĸ";
    private const string StraightRight = "GHIJMNUadghiıjȷmnquđĦħŊŋ";
    private const string OpenLeft = "ftŧłŁZz";
    private const string OpenRight = "CEPZcltłzæœÆŒ";
    private const string SlantedLeft = "AÆJTŦVWXYvwxy/\\";
    private const string SlantedRight = "AFKLŁRTŦVWXYkĸvwxy/\\";
    private const string OverhangingLeft = "jȷ";
    private const string OverhangingRight = "frŧ";
    private const string Punctuation = ".,:;!…·•'\"’”‘“‚„-–—_()[]{}|‑¡«»‹›@\uE000";

    // first letters, second letters, and how much closer they move
    private static readonly (string First, string Second, int Amount)[] KerningPairs =
    [
        ("A", "TVY", 9),
        ("TVY", "A", 9),
        ("L", "TVY", 9),
        ("TY", "aceosæœø", 9),
        ("FP", "A", 7),
        ("V", "aeoæœø", 7),
        ("FPTVWY", ",.", 10),
        ("rvwy", ",.", 5),
        ("kr", "aeoæœø", 3),
        ("f", "bhkl!", -3),
    ];

    /// <summary>
    /// Must stay below KerningPairs: static initialisers run in textual order, so the builder would
    /// otherwise loop over null.
    /// </summary>
    private static readonly sbyte[,] KerningTable = BuildKerningTable();

    public static float LeftBearing(int codePoint, WeightParameters parameters) =>
        Bearing(codePoint, parameters, StraightLeft, OpenLeft, SlantedLeft, OverhangingLeft);

    public static float RightBearing(int codePoint, WeightParameters parameters) =>
        Bearing(codePoint, parameters, StraightRight, OpenRight, SlantedRight, OverhangingRight);

    /// <summary>
    /// Shrinks from 37 to 32 as the weight grows.
    /// </summary>
    public static float WordSpace(WeightParameters parameters) => parameters.Interpolate(37, 32);

    /// <summary>All digits have this width, so that a running clock doesn't jitter.</summary>
    public static float DigitWidth(WeightParameters parameters) => parameters.Interpolate(77, 84);

    /// <summary>The kerning of two base letters; negative moves them closer.</summary>
    public static float Kerning(int first, int second) =>
        first < KerningTable.GetLength(0) && second < KerningTable.GetLength(1) ? -KerningTable[first, second] : 0;

    /// <summary>
    /// The first matching list wins, and a character in none counts as round. An 'É' is in none, so
    /// it gets the sides of an 'E' only if the caller passes the base letter. An 'H' gets 1.09 * 12
    /// = 13.08 at the thin end and 8 at the heavy end.
    /// </summary>
    private static float Bearing(
        int codePoint,
        WeightParameters parameters,
        string straight,
        string open,
        string slanted,
        string overhanging
    )
    {
        char character = (char)codePoint;
        // Punctuation returns early, with the same air on both sides.
        if (Punctuation.Contains(character))
            return parameters.Interpolate(9.5f, 6);

        // thin capitals need slightly more than lowercase letters
        return parameters.Interpolate(char.IsUpper(character) ? 1.09f : 1, 1)
            * (
                straight.Contains(character) ? parameters.Interpolate(12, 8)
                : open.Contains(character) ? parameters.Interpolate(5, 3)
                : slanted.Contains(character) ? parameters.Interpolate(2.3f, 1)
                : overhanging.Contains(character) ? parameters.Interpolate(1, 0)
                : parameters.Interpolate(7, 4.5f)
            );
    }

    /// <summary>
    /// Amounts are stored positive for closer and negated on reading: 'A' before 'V' gives -9, 'f'
    /// before 'b' gives 3.
    /// </summary>
    private static sbyte[,] BuildKerningTable()
    {
        // Covers code points up to U+017F. A letter beyond that in KerningPairs would throw here,
        // and an amount must fit an sbyte.
        var table = new sbyte[0x180, 0x180];
        foreach (var (first, second, amount) in KerningPairs)
        foreach (char a in first)
        foreach (char b in second)
            table[a, b] = (sbyte)amount;
        return table;
    }
}
