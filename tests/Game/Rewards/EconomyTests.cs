/*
 * Checks the balance of the game's economy: that trades cannot be chained for profit, that chests,
 * offers and texts are complete, that the start wallets last through the tutorial, and that a
 * simulated month stays rewarding. For the profit check, ListTrades turns the exchanges and shop
 * items into prices and best possible proceeds, and CanProfit looks for a chain among them that
 * gains. The other tests read the controllers' data directly or play on the SavedGame, whose clock
 * also drives the month.
 */
namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.Tests.Month;
using Xunit;

public sealed class EconomyTests : IDisposable
{
    /// <summary>
    /// The currencies that CanProfit gives a value to. A trade priced in another type would fail at
    /// the dictionary lookup there.
    /// </summary>
    private static readonly RewardType[] Currencies = [RewardType.Gold, RewardType.Rubies, RewardType.Globes];

    private readonly SavedGame game = new();

    private static IABController Shop => IABController.Instance;
    private static ChestController Chests => ChestController.Instance;
    private static SkillCardController Cards => SkillCardController.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void No_chain_of_buying_and_exchanging_profits_even_with_the_best_luck()
    {
        var trades = ListTrades();
        Assert.False(CanProfit(trades));

        // the check itself: rubies for gold at the gold packs' own rate would close a chain
        Assert.True(
            CanProfit([.. trades, (new Reward(RewardType.Gold, 60, ""), static value => value[RewardType.Rubies])])
        );
    }

    [Fact]
    public void Every_chest_can_hold_rubies_and_globes_and_everything_has_its_texts()
    {
        // Skips the first enum value. A type without a chest also fails, because the empty list
        // then leaves all three currencies uncovered.
        Assert.All(
            Enum.GetValues<Chest.ChestType>().Skip(1),
            static type =>
                Assert.Empty(
                    Currencies.Except(
                        Chests.GetChestByType(type)?.ChestItems.Select(static item => item.ItemType) ?? []
                    )
                )
        );
        Assert.Empty(Shop.GetInAppProductListOfIabCategory(Enums.IABCategory.Rubypack));
        // Covers the ids 100 to 105. A missing item fails too, since comparing a null price yields
        // false.
        Assert.All(
            Enumerable.Range(100, 6),
            static id =>
                Assert.True(Shop.GetHeroIabItem(id)?.Price > Balancing.Instance.HeroOfferFixedDiscount.RewardValue)
        );
        var terms = QuestController
            .Instance.QuestList.Quests.SelectMany(static quest =>
                (string[])[$"Quest.{quest.ID}.Title", $"Quest.{quest.ID}.Description"]
            )
            .Concat(
                Shop.DefaultIABItems.SelectMany(static item =>
                    (string[])[item.ProductID, item.ProductID + ".Title", item.ProductID + ".desc"]
                )
            );
        // A text counts as missing when the lookup hands back the term itself.
        Assert.All(terms, static term => Assert.NotEqual(term, Texts.Get(term)));
    }

    [Fact]
    public void The_start_wallets_pay_the_tutorials_upgrade_its_skip_and_the_starter_offer()
    {
        var sword = Cards.GetSkillDataById(1050);

        // The three payments draw on the same start wallets one after another, so they must be
        // affordable together and not just singly. The upgrade is passed as the action to run on
        // payment.
        Assert.True(
            Payment.TryBuy(
                new Reward(sword.UpgradeCurrency, sword.UpgradePrice, ""),
                SinkType.UpgradeSkill,
                sword.StartSkillUpgrade
            )
        );
        Assert.True(CurrencyRuby.RemoveRubies(sword.UpgradeSkipPrice, SinkType.SkipUpgradeSkill));
        Shop.Purchase(IABController.StarterOfferId);

        Assert.True(Shop.WasLastPurchaseSuccessful());
        Assert.InRange(sword.UpgradeSkipPrice, 1, 5);
    }

    [Fact]
    public void A_month_without_money_pays_every_repair_and_brings_something_new_on_most_days()
    {
        // the averages that tests/Balance measures for a clumsy player and for a good one
        var beginning = new MatchEarnings(MissionsWon: 1, Coins: 37, CardUses: 6, LentShots: 1, Kills: 1);
        var later = new MatchEarnings(MissionsWon: 1, Coins: 30, CardUses: 21, LentShots: 6, Kills: 7);
        using var league = new LeagueServer(game.Clock);
        var month = new Month(game.Clock, league, new RandomNumbers(1));

        // The stronger earnings apply from level 10 on; below that the clumsy player's averages
        // are used.
        month.Play(days: 30, matchesPerDay: 5, level => level < 10 ? beginning : later);

        var (first, last) = (month.Days[0], month.Days[^1]);
        Assert.True(first is { Level: >= 3, Upgrades: > 0, HasHero: true }, $"{first}");
        Assert.All(month.Days, static day => Assert.True(day.IsArmed, $"{day}"));
        // 16 is the smallest majority of 30 days.
        Assert.InRange(month.Days.Count(static day => day.News.Count > 0), 16, 30);
        Assert.Contains(month.Days.Take(14), static day => day.IsOnVolcano);
        // some epic cards are there by the end of the month, and others are left for later ones
        var epicCards = Cards.GetAllSkillDatas().Where(static card => card.IsEpicSkill());
        // Counts the epic cards by unlock level, not by ownership. The upper bound keeps some of
        // them out of reach after the month.
        Assert.InRange(epicCards.Count(card => card.UnlockLevel <= last.Level), 2, 4);
    }

    /// <summary>Each trade's price, and the most that it can return, given a value for each currency.</summary>
    private static List<(Reward Price, Func<Dictionary<RewardType, double>, double> Proceeds)> ListTrades()
    {
        var balancing = Balancing.Instance;
        // Both exchanges return a single globe, so their proceeds are just the value of one.
        List<(Reward, Func<Dictionary<RewardType, double>, double>)> trades =
        [
            (new(RewardType.Gold, balancing.GoldToGlobesExchangePrice(), ""), static value => value[RewardType.Globes]),
            (
                new(RewardType.Rubies, balancing.RubiesToGlobesExchangePrice(), ""),
                static value => value[RewardType.Globes]
            ),
        ];
        foreach (var item in Shop.DefaultIABItems.Where(static item => item.Type != IABItem.InviteType))
        {
            var result = new IabResult(item);
            // The proceeds below add up gold, rubies and mana only. A pack in the result would go
            // uncounted and could hide a profit, so none may be there.
            Assert.Empty(result.Packs);
            // Best luck means that each of the chest's items is its most valuable content at the
            // highest amount. MaxValue is exclusive, so a range of 1 to 4 counts as 3, while
            // Math.Max keeps MinValue for a fixed amount. Cards have no entry among the values and
            // count as 0. Other items return their fixed amounts, with mana valued as globes.
            if (Chests.GetChestByType(ChestController.GetChestType(item.ProductID)) is { } chest)
                trades.Add(
                    (
                        item.GetPrice(),
                        value =>
                            chest.ItemAmount
                            * chest.ChestItems.Max(content =>
                                value.GetValueOrDefault(content.ItemType)
                                * Math.Max(content.MinValue, content.MaxValue - 1)
                            )
                    )
                );
            else
                trades.Add(
                    (
                        item.GetPrice(),
                        value =>
                            result.Gold * value[RewardType.Gold]
                            + result.Rubies * value[RewardType.Rubies]
                            + result.Mana * value[RewardType.Globes]
                    )
                );
        }
        return trades;
    }

    /// <summary>
    /// A currency is worth the most that any trade returns for it. These values settle unless some chain returns more
    /// than it takes.
    /// </summary>
    private static bool CanProfit(List<(Reward Price, Func<Dictionary<RewardType, double>, double> Proceeds)> trades)
    {
        // Each round raises a currency to the best that its trades return per unit. Suppose 1 ruby
        // buys 120 gold and 60 gold buy 1 ruby: rubies rise to 120, gold to 2, then rubies to 240,
        // and so on without end. A chain that only breaks even multiplies by 1 and settles.
        var value = Currencies.ToDictionary(static currency => currency, static _ => 1.0);
        double previous = 0;
        for (int round = 0; round < 100; round++)
        {
            previous = value.Values.Sum();
            foreach (var (price, proceeds) in trades)
                value[price.RewardType] = Math.Max(value[price.RewardType], proceeds(value) / price.RewardValue);
        }
        // Math.Max never lets a value fall, so a sum that still grew in the last round means that
        // the values have not settled.
        return value.Values.Sum() > previous;
    }
}
