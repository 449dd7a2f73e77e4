/*
 * Takes a snapshot of the player's three wallets and card count, and adds expected gains or costs
 * to it, so that a test can compare the sum with a later snapshot by record equality.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Modes;
using Marchwyn.Profile;

/// <summary>The player's wallets and the number of his cards.</summary>
internal readonly record struct Belongings(int Gold, int Rubies, int Globes, int Cards)
{
    public static Belongings Now =>
        new(
            CurrencyGold.Gold,
            CurrencyRuby.Rubies,
            CurrencyGlobe.Globes,
            SkillCardController.Instance.GetAllSkillDatas().Sum(static card => card.Amount)
        );

    public Belongings Plus(int gold = 0, int rubies = 0, int globes = 0, int cards = 0) =>
        new(Gold + gold, Rubies + rubies, Globes + globes, Cards + cards);

    /// <summary>
    /// Folds the items into this snapshot one after another. An item of a type other than the three
    /// currencies counts as one card, whatever its RndValue is.
    /// </summary>
    public Belongings Plus(IEnumerable<ChestItem> items) =>
        items.Aggregate(
            this,
            static (sum, item) =>
                item.ItemType switch
                {
                    RewardType.Gold => sum.Plus(gold: item.RndValue),
                    RewardType.Rubies => sum.Plus(rubies: item.RndValue),
                    RewardType.Globes => sum.Plus(globes: item.RndValue),
                    _ => sum.Plus(cards: 1),
                }
        );
}
