namespace Marchwyn.Engine.Lettering;

/// <summary>Side bearings and kerning, in hundredths of the cap height.</summary>
internal static class LetterSpacing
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
    private const string Marks = ".,:;!…·•'\"’”‘“‚„-–—_()[]{}|‑¡«»‹›@\uE000";

    // first letters, second letters, and how much closer they move
    private static readonly (string First, string Second, int Amount)[] Pairs =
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

    private static readonly sbyte[,] Closer = FillPairs();

    public static float Left(int letter, WeightRecipe recipe) =>
        Air(letter, recipe, StraightLeft, OpenLeft, SlantedLeft, OverhangingLeft);

    public static float Right(int letter, WeightRecipe recipe) =>
        Air(letter, recipe, StraightRight, OpenRight, SlantedRight, OverhangingRight);

    public static float WordSpace(WeightRecipe recipe) => recipe.Pick(37, 32);

    /// <summary>All digits have this width, so that a running clock doesn't jitter.</summary>
    public static float DigitCell(WeightRecipe recipe) => recipe.Pick(77, 84);

    /// <summary>The kerning of two base letters; negative moves them closer.</summary>
    public static float Between(int first, int second) =>
        first < Closer.GetLength(0) && second < Closer.GetLength(1) ? -Closer[first, second] : 0;

    private static float Air(
        int letter,
        WeightRecipe recipe,
        string straight,
        string open,
        string slanted,
        string overhanging
    )
    {
        char form = (char)letter;
        if (Marks.Contains(form))
            return recipe.Pick(9.5f, 6);

        // thin capitals need slightly more than lowercase letters
        return recipe.Pick(char.IsUpper(form) ? 1.09f : 1, 1)
            * (
                straight.Contains(form) ? recipe.Pick(12, 8)
                : open.Contains(form) ? recipe.Pick(5, 3)
                : slanted.Contains(form) ? recipe.Pick(2.3f, 1)
                : overhanging.Contains(form) ? recipe.Pick(1, 0)
                : recipe.Pick(7, 4.5f)
            );
    }

    private static sbyte[,] FillPairs()
    {
        var table = new sbyte[0x180, 0x180];
        foreach (var (first, second, amount) in Pairs)
        foreach (char a in first)
        foreach (char b in second)
            table[a, b] = (sbyte)amount;
        return table;
    }
}
