/*
 * Holds the shop's items and checks them for mistakes. FindError goes through the items in order
 * and reports the first message, with the item it belongs to. For each item it checks the entry,
 * then the content, then the promised bonus, and the later checks build on the earlier ones.
 */
namespace Marchwyn.Services;

/// <summary>The items of a file in content/shop. What is sold is paid from a wallet: no store takes money on a desktop.</summary>
[ContentFolder("shop")]
public sealed class ShopCatalog : IValidatable
{
    public List<IABItem> Items { get; set; } = [];

    public IABItem? Find(string productId) => Items.Find(item => item.ProductID == productId);

    (object, string)? IValidatable.FindError()
    {
        // The order matters: for an item on sale, the entry check ensures a price of at least 1
        // before FindBonusError divides by it.
        foreach (var item in Items)
            if ((FindEntryError(item) ?? FindContentError(item) ?? FindBonusError(item)) is { } message)
                return (item, message);
        return null;
    }

    private string? FindEntryError(IABItem item)
    {
        // Find returns the first item with the id, so a later duplicate finds another object than
        // itself and is reported.
        if (item.ProductID.Split('.') is not ["marchwyn", _, _, ..] || Find(item.ProductID) != item)
            return $"productID is \"{item.ProductID}\", expected a unique one like \"marchwyn.category.name\"";
        if (item.Type == IABItem.InviteType)
            return null;
        // GetPrice cuts off fractions, so a price such as 0.5 would be charged as 0.
        if (item.Type != IABItem.ExchangeType || item.Currency == Enums.IabCurrency.Money || item.Price < 1)
            return $"expected the type \"{IABItem.ExchangeType}\" and a price of at least 1 in Gold, Ruby or Globes";
        return null;
    }

    private string? FindContentError(IABItem item)
    {
        if (item.Type == IABItem.InviteType)
            return null;
        // A chest is judged by its product id alone; its description is not read here.
        if (item.IabCategory == Enums.IABCategory.Chest)
            return ChestController.GetChestType(item.ProductID) == Chest.ChestType.None
                ? $"\"{item.ProductID}\" stands for no chest"
                : null;
        var content = new IabResult(item);
        // Both tests are needed, as IabResult skips what it cannot read. The first checks the form
        // of the text; the second catches a well-formed one that yields nothing, such as "0 Gold".
        if (
            !Array.TrueForAll(item.Description.Split(", "), IsContent)
            || content is { Gold: <= 0, Rubies: <= 0, Mana: <= 0, XP: <= 0, SkillIds: [], HeroIds: [], Packs: [] }
        )
            return $"description is \"{item.Description}\", expected a content such as \"500 Gold, 1010 Skill\"";
        foreach (int id in content.SkillIds.Where(static id => !SkillCardSet.IsCardId(id)))
            return $"there is no card {id}";
        foreach (int id in content.HeroIds.Where(static id => id < 0 || !Enum.IsDefined((Hero.HeroIds)id)))
            return $"there is no hero {id}";
        foreach (string id in content.Packs.Where(id => Find(id) is null))
            return $"there is no item \"{id}\"";
        return null;
    }

    private static bool IsContent(string text) =>
        text.Split(' ') is [_, "Gold" or "Rubies" or "Mana" or "XP" or "Skill" or "Hero" or "Pack"];

    private string? FindBonusError(IABItem item)
    {
        if (item.Bonus == 0)
            return null;
        // The first item in the list's order is the yardstick, so reordering a category changes
        // the expected bonuses. The first item itself can only have 0.
        var first = Items.Find(other => other.IabCategory == item.IabCategory)!; // at least the item itself
        // If the first gives 100 for 10 and this one 600 for 50, the rates are 10 and 12, and the
        // bonus is 20. Exact halves round to the even number.
        double bonus = Math.Round(100 * (GetAmountPerPrice(item) / GetAmountPerPrice(first) - 1));
        return item.Bonus == bonus ? null : $"bonus is {item.Bonus}, expected {bonus}: the shop promises it";
    }

    private static double GetAmountPerPrice(IABItem item)
    {
        var content = new IabResult(item);
        // Gold, rubies and globes count alike, one for one; XP, cards, heroes and packs add
        // nothing.
        return (content.Gold + content.Rubies + content.Mana) / item.Price;
    }
}
