/*
 * Labels a spending for a wallet's removal, as in CurrencyGlobe.RemoveGlobes. Members are numbered
 * by position, so inserting one renumbers those after it.
 */
namespace Marchwyn.Profile;

/// <summary>Why currency was spent.</summary>
public enum SinkType
{
    None,
    Chest,
    Gold,
    Rubies,
    Legion,
    Forge,
    Hero,
    Potion,
    Promo,
    Gamble,
    ExchangeToGlobes,
    DoubleCard,
    SummonHero,
    Tutorial,
    UpgradeSkill,
    SkipUpgradeSkill,
    RepairSkillCard,
    SkipGoldTransfer,
    UpgradeGoldCap,
}
