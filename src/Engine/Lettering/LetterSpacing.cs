namespace Marchwyn.Engine;

/// <summary>The air around letters, in hundredths of the cap height: what makes a text evenly grey.</summary>
internal static class LetterSpacing
{
    private const string StraightLeft = "BDEFHIKLMNPRUbhiıklmnpruþÞßẞŁĦħĐÐŊŋĸ[|1";
    private const string StraightRight = "HIJMNUadghiıȷjlmnquđŊŋĦħ]|1";
    private const string DiagonalLeft = "AVWXYTZvwxyzÆ/\\4*<>72";
    private const string DiagonalRight = "AVWXYTZvwxyz/\\4*<>72";
    private const string OpenRight = "CEGKLRSZSXacekstxzßæœÆŒ€£&łŁ";
    private const string OpenLeft = "SsaftjJȷłŧZz?&";
    private const string OverhangingRight = "rfFPTŧ";
    private const string Punctuation = ".,:;!…·•'\"’”‘“‚„-–—_+−=×÷()«»‹›~°%#@\uE000";

    // pairs of the letters that come first, those that follow, and by how much they close up
    private static readonly (string First, string Second, int Closer)[] Pairs =
    [
        ("A", "TVY", 9), ("TVY", "A", 9), ("L", "TVY", 9), ("TY", "aceosæœø", 9), ("FP", "A", 7), ("V", "aeoæœø", 7),
        ("FPTVWY", ",.…", 10), ("rvwy", ",.…", 5), ("kr", "aeoæœø", 3), ("f", "bhkl!", -3),
    ];

    private static readonly sbyte[,] Closer = FillPairs();

    public static float Left(int letter, WeightRecipe recipe) =>
        Punctuation.Contains((char)letter) ? recipe.Pick(9.5f, 6)
        : StraightLeft.Contains((char)letter) ? recipe.Pick(12, 8)
        : OpenLeft.Contains((char)letter) ? recipe.Pick(5, 3)
        : DiagonalLeft.Contains((char)letter) ? recipe.Pick(2.3f, 1)
        : recipe.Pick(7, 4.5f);

    public static float Right(int letter, WeightRecipe recipe) =>
        Punctuation.Contains((char)letter) ? recipe.Pick(9.5f, 6)
        : StraightRight.Contains((char)letter) ? recipe.Pick(12, 8)
        : OverhangingRight.Contains((char)letter) ? recipe.Pick(1, 0)
        : OpenRight.Contains((char)letter) ? recipe.Pick(5, 3)
        : DiagonalRight.Contains((char)letter) ? recipe.Pick(2.3f, 1)
        : recipe.Pick(7, 4.5f);

    public static float WordSpace(WeightRecipe recipe) => recipe.Pick(37, 32);

    /// <summary>Digits all stand in cells of this width, so that a running clock doesn't tremble.</summary>
    public static float DigitCell(WeightRecipe recipe) => recipe.Pick(77, 84);

    /// <summary>The correction between two plain letters; negative when they close up.</summary>
    public static float Between(int first, int second) =>
        first < Closer.GetLength(0) && second < Closer.GetLength(1) ? -Closer[first, second] : 0;

    private static sbyte[,] FillPairs()
    {
        var table = new sbyte[0x180, 0x180];
        foreach (var (first, second, amount) in Pairs)
            foreach (char a in first)
                foreach (char b in second)
                {
                    if (a < 0x180 && b < 0x180)
                        table[a, b] = (sbyte)amount;
                }

        return table;
    }
}
