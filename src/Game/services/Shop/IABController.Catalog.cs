/*
 * Answers questions about shop items by combining the built-in catalogue with the store.
 * GetItemInfo is the centre: it finds the catalogue item and, where an available store knows the
 * product, returns a new item with the store's texts and price. The list, hero, offer and
 * description queries all go through it, so they show the same data as a purchase. An IabResult
 * made from an item tells what it contains, such as gold, rubies or heroes.
 */
namespace Marchwyn.Services;

/// <summary>Questions about the catalogue.</summary>
public sealed partial class IABController
{
    public List<IABItem> DefaultIABItems => Catalog.Items;

    /// <summary>The category that the second part of the id names.</summary>
    public static Enums.IABCategory GetProductIDCategory(string productId)
    {
        // "marchwyn.pack.nurgrim" gives "pack"; an id without a dot gives an empty word instead of
        // an exception.
        string word = productId.Split('.').ElementAtOrDefault(1) ?? "";
        // Ruby words match in any case, and "rubies" needs its own test because it doesn't start
        // with "ruby". Other words must be lower case already, as only the category name is
        // lowered. Without a match Array.Find returns the enum's default, the category with value
        // 0.
        return
            word.StartsWith("ruby", StringComparison.OrdinalIgnoreCase)
            || word.Equals("rubies", StringComparison.OrdinalIgnoreCase)
            ? Enums.IABCategory.Rubypack
            : Array.Find(
                Enum.GetValues<Enums.IABCategory>(),
                category => category.ToString().ToLowerInvariant() == word
            );
    }

    /// <summary>
    /// Matches ".sale" anywhere in the id, so a longer part such as ".sale2" counts too; upper case
    /// doesn't.
    /// </summary>
    [PublicAPI]
    public static bool IsSalePackage(string productId) => productId.Contains(".sale", StringComparison.Ordinal);

    /// <summary>
    /// Nothing is converted: a price of 4.99 in EUR stays 4.99, while one in USD counts as 0. Both
    /// the sign and the code are accepted, since store items carry the ISO code as their symbol.
    /// </summary>
    public static float GetItemPriceInEuro(string currency, float price) => currency is "€" or "EUR" ? price : 0;

    public static RewardType GetRewardTypeFromIabCurrency(Enums.IabCurrency iabCurrency) =>
        iabCurrency switch
        {
            Enums.IabCurrency.Gold => RewardType.Gold,
            Enums.IabCurrency.Ruby => RewardType.Rubies,
            Enums.IabCurrency.Globes => RewardType.Globes,
            _ => RewardType.None,
        };

    /// <summary>
    /// A text of exactly one character goes to the overload below, which answers null for an
    /// unknown sign; an unknown longer or empty text gives "". Callers meet both results.
    /// </summary>
    [PublicAPI]
    public static string? CurrencyUnicodeSymbolToCode(string text) =>
        text switch
        {
            "CHF" => "CHF",
            "руб" or "RUB" => "RUB",
            "R$" or "BRL" => "BRL",
            "NZ$" or "NZD" => "NZD",
            [char character] => CurrencyUnicodeSymbolToCode(character),
            _ => "",
        };

    public static string? CurrencyUnicodeSymbolToCode(char character) =>
        character switch
        {
            '$' => "USD",
            '£' => "GBP",
            '€' => "EUR",
            _ => null,
        };

    /// <summary>
    /// The catalogue's own entry, without the store's price and with the category set there rather
    /// than read from the id.
    /// </summary>
    public IABItem? GetDefaultIabItem(string productID) => Catalog.Find(productID);

    /// <summary>The item as the player sees it: with the store's texts and price, where a store sells it.</summary>
    public IABItem? GetItemInfo(string productId)
    {
        if (GetDefaultIabItem(productId) is not { } item)
        {
            DebugController.LogWarning($"Unable to get ItemInfo for productId '{productId}', not defined!");
            return null;
        }
        // These types are never looked up in the store, so their catalogue entry is final.
        if (item.Type is IABItem.ExchangeType or "VideoAd")
            return item;
        // A store that exists but isn't available is treated like none, and the catalogue item is
        // returned below.
        var store = Store is { IsAvailable: true } ? Store : null;
        if (store?.FindProduct(productId) is { } product)
            return CreateStoreItem(item, product);
        string reason = store is null ? "Param storeController is null" : "product is null";
        DebugController.Log($"Unable to get ItemInfo for SKU '{productId}' returning DefaultIabItem! {reason}");
        return item;
    }

    public List<IABItem> GetInfoListForIABItems() => GetInfos(DefaultIABItems);

    /// <summary>
    /// Filters by the catalogue's category before the store is asked. A store item takes its
    /// category from its id, so a returned item can carry another category than the one requested.
    /// </summary>
    public List<IABItem> GetInAppProductListOfIabCategory(Enums.IABCategory iabCategory) =>
        GetInfos(DefaultIABItems.Where(item => item.IabCategory == iabCategory));

    /// <summary>The item that unlocks the hero for good.</summary>
    public IABItem? GetHeroIabItem(int heroId) =>
        (Hero.HeroIds)heroId switch
        {
            Hero.HeroIds.Vikings_Nurgrim => GetItemInfo("marchwyn.pack.nurgrim"),
            Hero.HeroIds.Vikings_Mjoelnar => GetItemInfo("marchwyn.pack.mjoelnar"),
            Hero.HeroIds.Vikings_Bjoern => GetItemInfo("marchwyn.pack.bjoern"),
            Hero.HeroIds.Vikings_Voodoo => GetItemInfo("marchwyn.pack.voodoo"),
            Hero.HeroIds.Vikings_Teleporter => GetItemInfo("marchwyn.pack.freya"),
            Hero.HeroIds.Vikings_TerrorGoat => GetItemInfo("marchwyn.pack.beastmaster"),
            _ => null,
        };

    public IabResult? GetIabResultFromProductId(string productId) =>
        GetItemInfo(productId) is { } item ? new IabResult(item) : null;

    /// <summary>
    /// Decided by the content, not by the id or category: one hero id is enough, and a null item
    /// has none.
    /// </summary>
    public bool IsHeroPackage(IABItem? iabItem) => iabItem is not null && new IabResult(iabItem).HeroIds.Count > 0;

    [PublicAPI]
    public bool IsHeroPackage(string productId) => IsHeroPackage(GetItemInfo(productId));

    /// <summary>The first pack that covers a missing amount of gold or rubies.</summary>
    public IABItem? GetIabItemOffer(Reward reward) =>
        GetInfoListForIABItems()
            .Find(item =>
                (reward.RewardType, item.IabCategory) switch
                {
                    (RewardType.Gold, Enums.IABCategory.Goldpack) => new IabResult(item).Gold >= reward.RewardValue,
                    (RewardType.Rubies, Enums.IABCategory.Rubypack) => new IabResult(item).Rubies >= reward.RewardValue,
                    _ => false,
                }
            );

    [PublicAPI]
    public string GetDiscription(string productId) => GetItemInfo(productId)?.Description ?? "";

    /// <summary>
    /// The store supplies texts, price and currency, and the catalogue supplies what the store
    /// doesn't know. Type must come from the catalogue, because IsNonConsumable decides by it what
    /// a restore gives. Building a new item leaves the catalogue entry unchanged.
    /// </summary>
    private static IABItem CreateStoreItem(IABItem item, StoreProduct product) =>
        new()
        {
            ProductID = product.Id,
            IabCategory = GetProductIDCategory(product.Id),
            Title = product.Title,
            Description = product.Description,
            Price = product.Price,
            Type = item.Type,
            CurrencySymbol = product.IsoCurrencyCode,
            LocalizedPriceString = product.PriceText,
            ShopIcon = item.ShopIcon,
            Bonus = item.Bonus,
            Position = item.Position,
            Tag = item.Tag,
        };

    /// <summary>
    /// The known types are listed only to warn about others; a null item or an unknown type is
    /// reported and then handled as consumable.
    /// </summary>
    private static bool IsNonConsumable(IABItem? item)
    {
        if (item is null)
            DebugController.LogWarning("IABItem null, unable to parse ProductType, returning Consumable!");
        else if (
            item.Type
            is not (
                "consumable"
                or "non-consumable"
                or "subscription"
                or IABItem.ExchangeType
                or "Video"
                or "VideoAd"
                or IABItem.InviteType
                or "Offerwall"
            )
        )
            DebugController.LogWarning($"Unknown ProductType '{item.Type}', returning Consumable");
        // Subscriptions also give false, so a restore doesn't strip their amounts and they aren't
        // recorded as owned through this test.
        return item?.Type == "non-consumable";
    }

    /// <summary>
    /// GetItemInfo returns null for an undefined id, and OfType drops those. The order of the
    /// catalogue is kept.
    /// </summary>
    private List<IABItem> GetInfos(IEnumerable<IABItem> items) =>
        [.. items.Select(item => GetItemInfo(item.ProductID)).OfType<IABItem>()];
}
