/*
 * Splits accented letters into a base letter and the name of an accent, and finds where that
 * accent goes. The table is written by accent, which is easy to edit, and turned round once into a
 * lookup by composed letter. GetOrigin then works from the finished outline of the base letter, so
 * the accent follows the letter's real width and weight.
 */
namespace Marchwyn.Engine.Lettering;

using System.Numerics;

/// <summary>The accented letters of European languages, composed from a base letter and an accent.</summary>
internal static class Accents
{
    // for each accent, pairs of the composed letter and its base letter
    private static readonly Dictionary<string, string> Composed = new()
    {
        ["combining grave accent"] = "ÀA ÈE ÌI ÒO ÙU ǸN ẀW ỲY àa èe ìı òo ùu ǹn ẁw ỳy",
        ["combining acute accent"] =
            "ÁA ĆC ÉE ǴG ÍI ḰK ĹL ŃN ÓO ŔR ŚS ÚU ẂW ÝY ŹZ ǼÆ ǾØ "
            + "áa ćc ée ǵg íı ḱk ĺl ńn óo ŕr śs úu ẃw ýy źz ǽæ ǿø",
        ["combining circumflex accent"] =
            "ÂA ĈC ÊE ĜG ĤH ÎI ĴJ ÔO ŜS ÛU ŴW ŶY ẐZ âa ĉc êe ĝg ĥh îı ĵȷ ôo ŝs ûu ŵw ŷy ẑz",
        ["combining caron"] =
            "ǍA ČC ĎD ĚE ǦG ȞH ǏI ǨK ŇN ǑO ŘR ŠS ŤT ǓU ŽZ ǎa čc ěe ǧg ȟh ǐı ǰȷ ǩk ňn ǒo řr šs ǔu žz ǮƷ ǯʒ",
        ["combining diaeresis"] = "ÄA ËE ÏI ÖO ÜU ẄW ŸY äa ëe ïı öo üu ẅw ÿy",
        ["combining dot above"] = "ḂB ĊC ḊD ĖE ḞF ĠG İI ṀM ȮO ṖP ṠS ṪT ŻZ ḃb ċc ḋd ėe ḟf ġg ṁm ȯo ṗp ṡs ṫt żz",
        ["combining tilde"] = "ÃA ẼE ĨI ÑN ÕO ŨU ỸY ãa ẽe ĩı ñn õo ũu ỹy",
        ["combining ring above"] = "ÅA ŮU åa ůu",
        ["combining macron"] = "ĀA ĒE ĪI ŌO ŪU ȲY ǢÆ āa ēe īı ōo ūu ȳy ǣæ",
        ["combining breve"] = "ĂA ĔE ĞG ĬI ŎO ŬU ăa ĕe ğg ĭı ŏo ŭu",
        ["combining double acute accent"] = "ŐO ŰU őo űu",
        ["combining cedilla"] = "ÇC ŞS ŢT ȨE çc şs ţt ȩe",
        ["combining ogonek"] = "ĄA ĘE ĮI ǪO ŲU ąa ęe įi ǫo ųu",
        ["combining comma below"] = "ĢG ĶK ĻL ŅN ŖR ȘS ȚT ķk ļl ņn ŗr șs țt",
        ["apostrophe"] = "ďd ľl ťt ĽL",
        ["turned comma above"] = "ģg",
    };

    /// <summary>
    /// The pair "ÀA" under the grave accent becomes 'À' → ('A', "combining grave accent"). Static
    /// initialisers run in textual order, so Composed must stay above this field. A composed letter
    /// listed twice makes ToDictionary throw.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, (int BaseLetter, string Accent)> Decompositions = Composed
        .SelectMany(accent => accent.Value.Split(' ').Select(pair => (Pair: pair, Accent: accent.Key)))
        .ToDictionary(entry => (int)entry.Pair[0], entry => ((int)entry.Pair[1], entry.Accent));

    /// <summary>The position of the accent's origin relative to the base letter.</summary>
    public static Vector2 GetOrigin(string accent, int baseLetter, GlyphOutline outline, WeightParameters weight)
    {
        float center = (outline.Min.X + outline.Max.X) / 2;
        float rightStem = outline.Max.X - weight.Stem / 2;
        // Capitals count as 100 high. Other letters are judged by their outline: the 'h' of 'ĥ'
        // has an ascender and gets 107, the 'a' of 'á' gets 75.
        float top =
            char.IsUpper((char)baseLetter) ? 100
            : outline.Max.Y > 90 ? 107
            : 75;
        // The caron of 'ď' stands to the right of the whole letter. For 't', 'l' and 'L' it is
        // placed by the stem's thickness instead, because the foot of an 'L' would push it too far
        // out. Accents below the letter start at the baseline, 0.
        return accent switch
        {
            "apostrophe" when baseLetter == 'd' => new Vector2(outline.Max.X + weight.Stem / 2 + 3, 75),
            "apostrophe" when baseLetter == 't' => new Vector2(weight.Stem + 23, 81),
            "apostrophe" => new Vector2(weight.Stem + 10, 75),
            "combining ogonek" => new Vector2(baseLetter is 'e' or 'o' or 'O' or 'i' or 'I' ? center : rightStem, 0),
            "combining cedilla" or "combining comma below" => new Vector2(center, 0),
            _ => new Vector2(center, top + weight.Interpolate(1, 3)),
        };
    }
}
