namespace Marchwyn.Core;

public sealed partial class Enums
{
    public enum IABCategory
    {
        Unknown = 0,
        Goldpack = 1,
        Rubypack = 2,
        Special = 3,
        FreeCoin = 5,
        FreeRubies = 6,
        Pack = 7,
        Heroes = 11,
        BuffXp = 12,
        BuffGold = 13,
        BuffAttack = 14,
        BuffDefense = 15,
        BuffSpeed = 16,
        BuffEnergy = 17,
        InappBuff = 18,
        Offer = 19,
        Chest = 20,
        Manapack = 21,
    }

    /// <summary>The currency of a shop entry, including real money.</summary>
    public enum IabCurrency
    {
        Money,
        Gold,
        Ruby,
        Globes,
    }

    /// <summary>The ribbon on a shop entry.</summary>
    public enum IabItemTag
    {
        None,
        BestPrice,
        Popular,
        Save,
        Bonus,
        Gifted,
    }

    /// <summary>The section in which the shop opens.</summary>
    public enum IabShopType
    {
        CurrencyGold,
        CurrencyRubies,
        Heroes,
        Buffs,
        Packages,
    }
}
