namespace Marchwyn.Tests.Game.Rewards;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;
using ChestSlotState = Marchwyn.Modes.ChestSlot.ChestSlotState;

public sealed class EconomyTests(ITestOutputHelper output) : IDisposable
{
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
        Assert.All(terms, static term => Assert.NotEqual(term, Texts.Get(term)));
    }

    [Fact]
    public void The_start_wallets_pay_the_tutorials_upgrade_its_skip_and_the_starter_offer()
    {
        var sword = Cards.GetSkillDataById(1050);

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

    /// <summary>
    /// One sitting of five matches a day. The player wins one mission in six, picks up 15 coins and uses each card
    /// eight times a match; he repairs, keeps a hero summoned, and upgrades with the gold that is left.
    /// </summary>
    [Fact]
    public void A_month_without_money_pays_every_repair_and_brings_something_new_on_most_days()
    {
        int daysWithNews = 0;
        int rentalDays = TimeSpan.FromMinutes(Balancing.Instance.HeroTimerDurationInMinutes).Days;
        for (int day = 1; day <= 30; day++)
        {
            var progress = MeasureProgress();
            for (int match = 0; match < 5; match++)
            {
                PlayMatch(isWon: (day + match) % 2 == 0);
                TendChestsAndQuests();
                foreach (var card in Cards.GetCurrentSelectedSkillCards())
                    Assert.True(
                        Payment.TryBuy(
                            card.GetRepairCosts(),
                            SinkType.RepairSkillCard,
                            () => Cards.SetSkillHealthToMaxValue(card)
                        ),
                        $"no gold for a repair on day {day}"
                    );
                StartUpgrade();
                if (match == 4 && day % rentalDays == 1)
                {
                    var hero = Player.Instance.CurrentNation.Heroes[0];
                    int price = Cards.GetHeroSkillDataByHeroId(hero.Id, hero.GetHeighestUnlockedVersion()).ManaCost;
                    Assert.True(CurrencyGlobe.RemoveGlobes(price, SinkType.SummonHero), $"no globes on day {day}");
                    QuestController.Instance.CheckQuests(QuestType.Use, QuestTargetType.Hero, 1);
                }
            }
            if (day == 1)
                Assert.True(Level.PlayerLevel >= 3 && Cards.GetSkillDataById(1051).Amount > 0);
            daysWithNews += MeasureProgress() != progress ? 1 : 0;
            output.WriteLine($"day {day}: {MeasureProgress()}, {Belongings.Now}");
            Pass(TimeSpan.FromDays(1) - TimeSpan.FromMinutes(35));
            QuestController.Instance.CheckQuests(QuestType.Play, QuestTargetType.Day, day);
            TendChestsAndQuests();
        }

        Assert.InRange(daysWithNews, 20, 30);
        // the last card unlocks within the month, the last hero's skill around its end
        Assert.InRange(Level.PlayerLevel, Cards.GetAllSkillDatas().Max(static card => card.UnlockLevel), 35);
        // a few heroes for good, but not all six
        Assert.InRange(CurrencyRuby.Rubies, 200, 600);
    }

    /// <summary>Each trade's price, and the most that it can return, given a value for each currency.</summary>
    private static List<(Reward Price, Func<Dictionary<RewardType, double>, double> Proceeds)> ListTrades()
    {
        var balancing = Balancing.Instance;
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
            Assert.Empty(result.Packs);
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
        var value = Currencies.ToDictionary(static currency => currency, static _ => 1.0);
        double previous = 0;
        for (int round = 0; round < 100; round++)
        {
            previous = value.Values.Sum();
            foreach (var (price, proceeds) in trades)
                value[price.RewardType] = Math.Max(value[price.RewardType], proceeds(value) / price.RewardValue);
        }
        return value.Values.Sum() > previous;
    }

    private static (int Level, int KindsOfCards, int Quests) MeasureProgress() =>
        (
            Level.PlayerLevel,
            Cards.GetAllSkillDatas().Count(static card => card.Amount > 0),
            QuestController.Instance.GetListOfRewardedQuests().Count
        );

    private static void TendChestsAndQuests()
    {
        foreach (var slot in Chests.Slots)
            Chests.CollectChest(slot);
        Chests.CollectMissionChest();
        Chests.FinishOpening();
        if (Chests.CanStartOpen())
            Chests.Slots.FirstOrDefault(static slot => slot.SlotState == ChestSlotState.ReadyToOpen)?.StartOpen();
        QuestController.Instance.GetListOfDoneQuests().ForEach(QuestController.Instance.GiveQuestRewardToPlayer);
    }

    /// <summary>Equips the best dragon and sword, and upgrades the cheapest card that has a tier still to get.</summary>
    private static void StartUpgrade()
    {
        const int RepairReserve = 400;
        var owned = Cards.GetAllSkillDatas().FindAll(static card => card.Amount > 0);
        Cards.ResetSelectedSkills();
        foreach (var type in (ActiveSkillType[])[ActiveSkillType.Dragon, ActiveSkillType.Sword])
            Cards.AddSkillToSelection(owned.Last(card => card.SkillType == type));
        var next = owned
            .Where(static card =>
                !card.IsUpgrading
                && !card.IsEpicSkill()
                && Cards.GetSkillDataOfHigherCategory(card) is { Amount: 0 } higher
                && higher.IsSkillUnlocked()
            )
            .MinBy(static card => card.UpgradePrice);
        if (next is null || CurrencyGold.Gold < next.UpgradePrice + RepairReserve)
            return;
        Payment.TryBuy(
            new Reward(next.UpgradeCurrency, next.UpgradePrice, ""),
            SinkType.UpgradeSkill,
            next.StartSkillUpgrade
        );
        Level.AddXp(next.Stars * Balancing.Instance.XpForSkillUpgradeMultipliedWithStars);
    }

    private void PlayMatch(bool isWon)
    {
        const int Coins = 15;
        const int Uses = 8;
        var (quests, balancing) = (QuestController.Instance, Balancing.Instance);
        Pass(TimeSpan.FromMinutes(7));
        SaveController.Commit(() =>
        {
            quests.CheckQuests(QuestType.Use, QuestTargetType.Skill, 1);
            foreach (var card in Cards.GetCurrentSelectedSkillCards())
            {
                card.AddSkillHealth(-Uses * card.UsageCost);
                Level.AddXp(Uses * card.Stars * balancing.XpForSkillUsageMultipliedWithStars);
                Level.AddXp(card.Stars * balancing.XpForSkillRepairMultipliedWithStars);
            }
            CurrencyGold.AddGold(
                (int)(Coins * (balancing.InGameLevelGoldValue.X + balancing.InGameLevelGoldValue.Y) / 2)
            );
            quests.CheckQuests(QuestType.Collect, QuestTargetType.Gold, Coins);
            for (int mission = 0; mission < 3; mission++)
                Chests.AddChest(
                    Chests.GetChestOfType(
                        isWon && mission == 0 ? balancing.MissionWonChestType : balancing.MissionLostChestType
                    )
                );
            Chests.IncreaseChestMissionProgress(isWon ? 1 : 0);
            quests.CheckQuests(QuestType.Play, QuestTargetType.OnlineMatch, 1);
        });
    }

    private void Pass(TimeSpan time)
    {
        game.Clock.Advance(time);
        Chests.CheckChestOpeningState();
        Cards.CheckUpgradeFinished();
    }
}
