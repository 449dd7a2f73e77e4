/*
 * Turns the text of an item's description into the amounts, ids and packs to be granted, and lists
 * them for the player. The constructor pairs each word with the one before it and looks up the
 * known content words; what it cannot read is left out without an error. ShopCatalog relies on the
 * same reading when it validates items, so a change of the format affects both.
 */
namespace Marchwyn.Services;

using System.Globalization;

/// <summary>What an item of the shop grants.</summary>
public sealed class IabResult
{
    public IabResult() { }

    /// <summary>Reads the item's description, in which each content word follows its argument: "500 Gold".</summary>
    public IabResult(IABItem item)
    {
        ProductId = item.ProductID;
        IabCategory = IABController.GetProductIDCategory(item.ProductID);
        // Only a warning: the reading goes on and finds no content.
        if (item.Description.Length == 0)
            DebugController.LogWarning(
                $"iabItem.Description not set for '{item.ProductID}' with type '{item.Type}' "
                    + $"and of category '{item.IabCategory}' title: '{item.Title}'"
            );
        // "500 Gold, 1010 Skill" becomes 500, Gold, an empty piece, 1010 and Skill. Paired with
        // its follower and keyed by it, "Gold" leads to "500" and "Skill" to "1010"; the other
        // pairs have keys that are not asked for.
        string[] pieces = item.Description.Split(' ', ',');
        var arguments = pieces.Zip(pieces.Skip(1)).ToLookup(static pair => pair.Second, static pair => pair.First);
        // An amount takes the first match, so "500 Gold, 200 Gold" gives 500. A word that does not
        // occur has an empty group and gives 0.
        Gold = ReadAmount(arguments["Gold"]);
        Rubies = ReadAmount(arguments["Rubies"]);
        Mana = ReadAmount(arguments["Mana"]);
        XP = ReadAmount(arguments["XP"]);
        // Heroes, skills and packs may occur repeatedly, and all are kept in order. Ids that are
        // not numbers are dropped, as OfType skips null.
        HeroIds = [.. arguments["Hero"].Select(ReadNumber).OfType<int>()];
        SkillIds = [.. arguments["Skill"].Select(ReadNumber).OfType<int>()];
        Packs = [.. arguments["Pack"]];
    }

    public string ProductId { get; set; } = "";

    /// <summary>Derived from the product id, so it can differ from the catalogue's.</summary>
    public Enums.IABCategory IabCategory { get; set; }
    public int Gold { get; set; }
    public int Rubies { get; set; }

    /// <summary>Globes.</summary>
    public int Mana { get; set; }
    /// <summary>
    /// The constructor reads neither this nor LegionLimit from a description; both stay 0 unless
    /// they are set.
    /// </summary>
    public int Legions { get; set; }
    public int LegionLimit { get; set; }
    public int XP { get; set; }
    public List<int> HeroIds { get; set; } = [];

    /// <summary>The starter offer has every one-star card, whatever its description lists.</summary>
    public List<int> SkillIds
    {
        // The starter offer gets a new list at each read, so adding to the returned list changes
        // nothing; for other items it is the stored list itself.
        get => ProductId == IABController.StarterOfferId ? [.. SkillCardSet.OneStarCards] : field;
        set;
    } = [];

    /// <summary>The product ids of other items that are granted with this one.</summary>
    public List<string> Packs { get; set; } = [];

    /// <summary>The lines that describe the grant to the player, by kind of content.</summary>
    [PublicAPI]
    public OrderedDictionary<string, List<string>> GetLocalizedContentList()
    {
        // Keeps the order of insertion, so the calls below fix the order of the kinds.
        var content = new OrderedDictionary<string, List<string>>();
        AddAmount(nameof(Rubies), Rubies, Helpers.GetLocalizedString("RewardType.Rubies"));
        AddAmount(nameof(Gold), Gold, Helpers.GetLocalizedString("RewardType.Gold"));
        AddAmount(nameof(Mana), Mana, Helpers.GetLocalizedString("RewardType.Mana"));
        AddAmount(nameof(Legions), Legions, Helpers.GetLocalizedString("Shop.Legion"));
        AddAmount(nameof(LegionLimit), LegionLimit, Helpers.GetLocalizedString("marchwyn.legionlimit.5.Title"), "+");
        AddAmount(nameof(XP), XP, "XP");
        if (SkillIds.Count > 0)
            content["Skills"] = SkillIds.ConvertAll(static id =>
                Helpers.GetLocalizedString($"SkillCard.{SkillCardController.Instance.GetSkillDataById(id).ID}.Title")
            );
        // Ids for which the player's nation has no hero are skipped, so the list under this key
        // can be shorter than HeroIds, or empty.
        if (HeroIds.Count > 0)
            content["Heroes"] =
            [
                .. HeroIds
                    .Select(static id => Player.Instance.GetNationHeroByID((Hero.HeroIds)id))
                    .OfType<Hero>()
                    .Select(static hero => Helpers.GetLocalizedString(hero.NameKey)),
            ];
        return content;

        // Amounts of 0 or less get no entry. A LegionLimit of 5 gives "+5" and the unit.
        void AddAmount(string key, int amount, string unit, string sign = "")
        {
            if (amount > 0)
                content[key] = [$"{sign}{amount} {unit}"];
        }
    }

    public override string ToString() =>
        $"""
            IabResult
             - ProductId: {ProductId}
             - IabCategory: {IabCategory}
             - Gold: {Gold}
             - Rubies: {Rubies}
             - Mana: {Mana}
             - Legions: {Legions}
             - LegionLimit: {LegionLimit}
             - XP: {XP}
             - HeroIds: {string.Join(", ", HeroIds)}
             - SkillIds: {string.Join(", ", SkillIds)}
             - Packs: {string.Join(", ", Packs)}
            """;

    private static int ReadAmount(IEnumerable<string> arguments) => ReadNumber(arguments.FirstOrDefault()) ?? 0;

    /// <summary>
    /// Null, other text and numbers beyond the range of int give null. A leading minus is accepted,
    /// so callers can get a negative number.
    /// </summary>
    private static int? ReadNumber(string? text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : null;
}
