/*
 * Turns hero ids and player names into text for display. Hero names go from the enum member's name
 * to a term, and GetLocalizedString looks that up, falling back to the term. Player names are
 * handled as plain text: one method cuts at the first underscore, another decodes escaped letters.
 * The enum member names are therefore data here, and renaming one changes the term that is looked
 * up.
 */
namespace Marchwyn.Core;

using System.Globalization;
using System.Text.RegularExpressions;

public static partial class Helpers
{
    /// <summary>The text in the player's language; the term itself where there is none.</summary>
    public static string GetLocalizedString(string term) => Texts.Get(term) is { Length: > 0 } text ? text : term;

    /// <summary>
    /// The cast accepts any number; the overload checks whether it is a defined hero.
    /// </summary>
    public static string GetLocalizedHeroNameFormHeroId(int heroId) =>
        GetLocalizedHeroNameFormHeroId((Hero.HeroIds)heroId);

    /// <summary>The first word of the hero's name.</summary>
    public static string GetLocalizedHeroNameFormHeroId(Hero.HeroIds heroId)
    {
        // For an undefined value this is the number as text, such as "999", which is then
        // returned.
        string name = heroId.ToString();
        if (!Enum.IsDefined(heroId))
        {
            DebugController.LogError("Error while extracting Hero-Name form heroId!");
            return name;
        }
        // Vikings_Nurgrim looks up "Hero.Vikings.Nurgrim". Without a translation that term comes
        // back whole, as it has no space to split at.
        return GetLocalizedString("Hero." + name.Replace('_', '.')).Split(' ')[0];
    }

    /// <summary>"Nurgrim" for Vikings_Nurgrim.</summary>
    public static string GetHeroEnumNameFromHeroId(Hero.HeroIds heroId)
    {
        string name = heroId.ToString();
        // Without an underscore IndexOf gives -1, so the slice starts at 0 and keeps the whole
        // name.
        return name[(name.IndexOf('_') + 1)..];
    }

    /// <summary>
    /// The two enums name the same hero differently, so the pairs are listed by hand; an unlisted
    /// hero gets SoldierHappy.
    /// </summary>
    [PublicAPI]
    public static Enums.ZurazDialogCharacter GetZurazDialogCharacter(Hero.HeroIds heroId) =>
        heroId switch
        {
            Hero.HeroIds.Vikings_Nurgrim => Enums.ZurazDialogCharacter.HeroNurgrim,
            Hero.HeroIds.Vikings_Mjoelnar => Enums.ZurazDialogCharacter.HeroMjolnar,
            Hero.HeroIds.Vikings_Bjoern => Enums.ZurazDialogCharacter.HeroBjorn,
            Hero.HeroIds.Vikings_Voodoo => Enums.ZurazDialogCharacter.HeroBoatongo,
            Hero.HeroIds.Vikings_Teleporter => Enums.ZurazDialogCharacter.HeroFreja,
            Hero.HeroIds.Vikings_TerrorGoat => Enums.ZurazDialogCharacter.HeroVaal,
            _ => Enums.ZurazDialogCharacter.SoldierHappy,
        };

    /// <summary>Strips the id suffix: "Rex_17" becomes "Rex".</summary>
    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(name))]
    public static string? GetPlayerNameWithoutId(string? name) => name?.Split('_')[0];

    /// <summary>Turns escapes such as \\u00e9 into their letters.</summary>
    public static string GetConvertedPlayerName(string name) =>
        EscapedLetter()
            .Replace(
                name,
                static escape =>
                    (
                        (char)
                            int.Parse(
                                escape.ValueSpan[2..],
                                NumberStyles.AllowHexSpecifier,
                                CultureInfo.InvariantCulture
                            )
                    ).ToString()
            );

    /// <summary>
    /// Exactly four hexadecimal digits are matched, so the parse in GetConvertedPlayerName cannot
    /// fail and its result fits a char. Shorter escapes stay as they are.
    /// </summary>
    [GeneratedRegex(@"\\[uU][0-9a-fA-F]{4}")]
    private static partial Regex EscapedLetter();
}
