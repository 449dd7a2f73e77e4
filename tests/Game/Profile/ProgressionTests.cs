/*
 * Plays a single new profile through levelling, card wear and repair, an upgrade, a hero rental,
 * chests, quests and the starter offer. The order matters: the gold earned first pays for the
 * repair and the upgrade, and the later quest step expects quests that the earlier steps have
 * completed. Each step restarts the game without a last save before it checks its results, so they
 * have to come from what was stored. The static properties look up the current instances at each
 * use and so follow the world that a restart creates.
 */
namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using Xunit;
using SlotState = Marchwyn.Modes.ChestSlot.ChestSlotState;

/// <summary>A new player's first days. The game is killed after each thing he does, and never saves on its way out.</summary>
public sealed class ProgressionTests : IDisposable
{
    private readonly SavedGame game = new();

    private static SkillCardController Cards => SkillCardController.Instance;
    private static ChestController Chests => ChestController.Instance;
    private static QuestController Quests => QuestController.Instance;
    private static Nation Nation => Player.Instance.CurrentNation;
    private static ActiveSkillData Sword => Cards.GetSkillDataById(1050);
    /// <summary>
    /// This is the card that an upgrade of 1050 turns into.
    /// </summary>
    private static ActiveSkillData BetterSword => Cards.GetSkillDataById(1051);
    /// <summary>
    /// Copies are summed over all skills, so a gain shows up whichever card was drawn.
    /// </summary>
    private static int CardCount => Cards.GetAllSkillDatas().Sum(static card => card.Amount);

    private static (int Gold, int Rubies, int Globes) Wallets =>
        (CurrencyGold.Gold, CurrencyRuby.Rubies, CurrencyGlobe.Globes);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_new_player_earns_spends_and_finds_everything_again_after_each_restart()
    {
        // Later steps count on these amounts: the 500 gold become 1500 after the first step, and
        // the 10 globes pay for the hero.
        Assert.Equal((1, (500, 30, 10)), (Level.PlayerLevel, Wallets));
        Assert.Equal([1040, 1050], Cards.GetCurrentSelectedSkillIds());
        Assert.False(BetterSword.IsSkillUnlocked() || Player.Instance.IsHeroLogicUnlocked());

        EarnAndLevelUp();
        WearOutAndRepairACard();
        UpgradeACard();
        RentAHero();
        FillAndOpenChests();
        ClaimQuests();
        BuyTheStarterOffer();
    }

    private void Restart(TimeSpan closedFor = default)
    {
        // A change made outside a commit is written when its frame ends, so one frame of 0.04
        // seconds has to pass before the kill.
        game.Advance();
        game.Restart(closedFor);
        // timers are checked once a second
        game.Advance(1.1);
    }

    private void EarnAndLevelUp()
    {
        CurrencyGold.AddGold(1000);
        // The sum pays for exactly two levels and 7 points more, so level 3 with 7 XP proves that
        // nothing was lost or granted twice.
        int xp = Level.GetRequiredXpForLevel(1) + Level.GetRequiredXpForLevel(2) + 7;
        // The delay of 1.5 seconds is far longer than the single frame before the kill, so the XP
        // can only arrive through the stored pending reward.
        Player.Instance.AddRewardDelayed(new Reward(RewardType.XP, xp, ""), 1.5f);
        Restart();
        Assert.Equal((3, 7, 1500), (Level.PlayerLevel, Level.CurrentXp, CurrencyGold.Gold));
        Assert.True(BetterSword.IsSkillUnlocked() && Player.Instance.IsHeroLogicUnlocked());
    }

    private void WearOutAndRepairACard()
    {
        // The loop ends when the first of two copies is used up. The remaining copy starts at full
        // health, so the one further use below leaves MaxHealth - UsageCost.
        while (Sword.Amount == 2)
            Cards.ReduceSkillHealth(Sword.ID);
        Cards.AddSkillToSelection(Sword);
        Cards.ReduceSkillHealth(Sword.ID);
        Restart();
        Assert.Equal((1, Sword.MaxHealth - Sword.UsageCost), (Sword.Amount, Sword.Health));

        var price = Sword.GetRepairCosts();
        Assert.True(
            Payment.TryBuy(price, SinkType.RepairSkillCard, static () => Cards.SetSkillHealthToMaxValue(Sword))
        );
        Restart();
        Assert.Equal((Sword.MaxHealth, 1500 - price.RewardValue), (Sword.Health, CurrencyGold.Gold));
    }

    private void UpgradeACard()
    {
        int gold = CurrencyGold.Gold;
        var price = new Reward(Sword.UpgradeCurrency, Sword.UpgradePrice, "");
        Assert.True(Payment.TryBuy(price, SinkType.UpgradeSkill, Sword.StartSkillUpgrade));
        // Closing the game until 60 seconds before the end leaves exactly 60, because the frames
        // run by Advance do not move the clock that the timers read.
        Restart(TimeSpan.FromSeconds(Sword.UpgradeDurationInSeconds - 60));
        Assert.Equal((TimeSpan.FromSeconds(60), 0), (Sword.GetUpgradeTimeLeft(), BetterSword.Amount));

        // One second past the end, the old card is gone and its place in the selection holds 0.
        // The restart after this check proves that the finished upgrade was itself saved.
        Restart(TimeSpan.FromSeconds(61));
        Assert.Equal([1040, 0], Cards.GetCurrentSelectedSkillIds());
        Restart();
        Assert.Equal((0, 1, gold - price.RewardValue), (Sword.Amount, BetterSword.Amount, CurrencyGold.Gold));
    }

    private void RentAHero()
    {
        var hero = Nation.GetHeroByID(Hero.HeroIds.Vikings_Nurgrim);
        var skill = Cards.GetHeroSkillDataByHeroId(hero.Id, 1);
        // The hero and his skill are set inside the payment's action, so the globes and the rental
        // have to be stored together.
        Payment.TryBuy(
            new Reward(RewardType.Globes, skill.ManaCost, ""),
            SinkType.SummonHero,
            () =>
            {
                hero.SetActiveHeroSkillDataId(skill.ID);
                Nation.SetCurrentHero(hero);
            }
        );
        var half = TimeSpan.FromMinutes(Balancing.Instance.HeroTimerDurationInMinutes) / 2;
        Restart(half);
        Assert.Equal(
            (hero.Id, half, 10 - skill.ManaCost),
            (Nation.GetCurrentHero().Id, Nation.HeroTimer.GetTimeLeft(), CurrencyGlobe.Globes)
        );

        // The second half uses up the rental to the second. The game then gets a second on the
        // main screen to take the hero off, and the last restart checks that None was stored.
        Restart(half);
        Marchwyn.UI.MainUIController.Instance.OpenScreen(Marchwyn.UI.GameScreen.MainScreen);
        game.Advance(1);
        Restart();
        Assert.Equal(Hero.HeroIds.None, Nation.GetCurrentHero().Id);
    }

    private void FillAndOpenChests()
    {
        var chest = Chests.GetChestOfType(Chest.ChestType.Silver);
        // Four chests are won but only the first is started, so after the wait one slot is Opened
        // and three count as ready to open.
        for (int won = 0; won < 4; won++)
            Chests.AddChest(chest);
        Chests.Slots[0].StartOpen();
        Restart(TimeSpan.FromSeconds(chest.OpenDurationInSec + 1));
        Assert.Equal((SlotState.Opened, 3), (Chests.Slots[0].SlotState, Chests.CountChestsReadyToOpen()));

        // The baseline is read before collecting, since the contents may reach the wallets at any
        // point from there on.
        var (before, cards) = (Wallets, CardCount);
        Assert.True(Chests.CollectChest(Chests.Slots[0]));
        var items = Chests.OpeningContent;
        // only the first item is revealed before the kill
        items[0].GiveContentToPlayer();
        Restart();
        // The sums cover all items, including those never revealed, so the game has to grant the
        // rest after the kill and must not grant the first one again.
        int Sum(RewardType type) => items.Where(item => item.ItemType == type).Sum(static item => item.RndValue);
        Assert.Equal(
            (
                before.Gold + Sum(RewardType.Gold),
                before.Rubies + Sum(RewardType.Rubies),
                before.Globes + Sum(RewardType.Globes)
            ),
            Wallets
        );
        // An item that is not a currency adds exactly one card.
        Assert.Equal(
            (SlotState.Empty, cards + items.Count(static item => !item.IsCurrency())),
            (Chests.Slots[0].SlotState, CardCount)
        );
    }

    private void ClaimQuests()
    {
        // Several quests can share a type, so the types are compared as a set, and the rewards
        // below are summed over the whole list.
        var done = Quests.GetListOfDoneQuests();
        Assert.Equal(
            [QuestType.Unlock, QuestType.Upgrade, QuestType.Repair, QuestType.Collect],
            done.Select(static quest => quest.QuestType).ToHashSet()
        );
        var before = Wallets;
        done.ForEach(Quests.GiveQuestRewardToPlayer);
        Restart();
        int Sum(RewardType type) =>
            done.Where(quest => quest.RewardType == type).Sum(static quest => quest.RewardValue);
        Assert.Equal(
            (
                before.Gold + Sum(RewardType.Gold),
                before.Rubies + Sum(RewardType.Rubies),
                before.Globes + Sum(RewardType.Globes)
            ),
            Wallets
        );
        // Claimed quests leave the done list and appear among the rewarded ones, so none can be
        // claimed twice.
        Assert.Equal((false, done.Count), (Quests.HasDoneQuests(), Quests.GetListOfRewardedQuests().Count));
    }

    private void BuyTheStarterOffer()
    {
        var (rubies, cards) = (CurrencyRuby.Rubies, CardCount);
        IABController.Instance.Purchase(IABController.StarterOfferId);
        Restart();
        // The offer costs 20 rubies and gives three copies of each one-star card: with n such
        // cards, CardCount rises by 3n.
        Assert.Equal((rubies - 20, cards + 3 * SkillCardSet.OneStarCards.Count()), (CurrencyRuby.Rubies, CardCount));
    }
}
