namespace Marchwyn.Services;

/// <summary>An entry of the shop's catalogue.</summary>
public sealed class IABItem
{
    /// <summary>The type of an item that is paid in gold, rubies or globes.</summary>
    public const string ExchangeType = "Exchange";

    /// <summary>The type of the entry that stands for inviting a friend. It is not for sale and grants nothing.</summary>
    public const string InviteType = "Invite";

    /// <summary>"marchwyn.CATEGORY.NAME".</summary>
    public string ProductID { get; set; } = "";
    public Enums.IABCategory IabCategory { get; set; }
    public string Title { get; set; } = "";

    /// <summary>What the item grants, as <see cref="IabResult"/> reads it: "500 Gold, 1010 Skill".</summary>
    public string Description { get; set; } = "";
    public float Price { get; set; }
    public string Type { get; set; } = "";
    public string CurrencySymbol { get; set; } = "";
    public Enums.IabCurrency Currency { get; set; }

    /// <summary>The price as the shop shows it; by default the amount that is paid.</summary>
    public string LocalizedPriceString
    {
        get => field ?? $"{(int)Price}";
        set;
    }

    public Sprite? ShopIcon { get; set; }
    public int Position { get; set; }

    [PublicAPI]
    public bool CenterSprite { get; set; }
    public Enums.IabItemTag Tag { get; set; }

    /// <summary>How many percent more the item gives for its price than the first of its category.</summary>
    public int Bonus { get; set; }

    [PublicAPI]
    public bool AdFree { get; set; }

    [PublicAPI]
    public bool IsSaleItem() => ProductID.EndsWith(".sale", StringComparison.Ordinal);

    /// <summary>The price in a wallet's currency; its type is None for money.</summary>
    public Reward GetPrice() => new(IABController.GetRewardTypeFromIabCurrency(Currency), (int)Price, "");
}
