namespace Marchwyn.Tests.Month;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Modes;
using Marchwyn.Profile;
using Marchwyn.Services;
using ChestSlotState = Marchwyn.Modes.ChestSlot.ChestSlotState;

/// <summary>What the player does between two matches.</summary>
internal sealed class SensiblePlayer
{
    /// <summary>Kept when he upgrades, to repair both of his cards and one more.</summary>
    private const int GoldReserve = 900;

    /// <summary>Kept for heroes, to summon or for good.</summary>
    private const int GlobeReserve = 30,
        RubyReserve = 200;
    private const string BestChest = "marchwyn.chest.legendary";

    /// <summary>The last summoned one comes last.</summary>
    private readonly List<Hero.HeroIds> lastHeroes = [];

    /// <summary>He has two cards that hold, and the gold to repair any card.</summary>
    public static bool IsArmed =>
        Cards.HasEquipedSkills()
        && Cards.CheckForRepairEquipdSkills(onlySelected: true) is null
        && CurrencyGold.Gold >= Balancing.Instance.SkillCard3StarRepairCosts.RewardValue;

    private static SkillCardController Cards => SkillCardController.Instance;
    private static Nation Nation => Player.Instance.CurrentNation;
    private static IABController Shop => IABController.Instance;

    /// <summary>Empties the chests that are open, opens another, and claims what quests pay.</summary>
    public void TakeRewards()
    {
        var (chests, quests) = (ChestController.Instance, QuestController.Instance);
        foreach (var slot in chests.Slots)
            chests.CollectChest(slot);
        chests.CollectMissionChest();
        chests.FinishOpening();
        if (chests.CanStartOpen())
            chests.Slots.FirstOrDefault(static slot => slot.SlotState == ChestSlotState.ReadyToOpen)?.StartOpen();
        quests.GetListOfDoneQuests().ForEach(quests.GiveQuestRewardToPlayer);
    }

    /// <summary>Gets ready for the next match, and spends what he can spare.</summary>
    public void Prepare()
    {
        TakeOffer();
        Equip();
        foreach (var card in Cards.GetCurrentSelectedSkillCards())
            if (SkillCardController.MayBreak(card))
                Repair(card);
        if (!Nation.HeroTimer.IsTimerRunning)
            SummonHero();
        while (StartUpgrade()) { }
        SpendRest();
    }

    /// <summary>Rubies buy chests; globes buy copies of the epic cards that he doesn't wear, in case one breaks.</summary>
    private static void SpendRest()
    {
        var worn = Cards.GetCurrentSelectedSkillCards();
        var spare = Cards
            .GetAllSkillDatas()
            .Where(card => card.IsEpicSkill() && card is { Amount: > 0, IsUpgrading: false } && !worn.Contains(card))
            .MinBy(static card => card.Amount);
        if (spare is not null && CurrencyGlobe.Globes >= spare.UpgradePrice + GlobeReserve)
            Upgrade(spare);
        while (CurrencyRuby.Rubies >= Shop.GetItemInfo(BestChest)!.GetPrice().RewardValue + RubyReserve) // in the shop
            Shop.Purchase(BestChest);
        ChestController.Instance.FinishOpening();
    }

    /// <summary>The special offers are worth their rubies: the starter package, and later heroes for good.</summary>
    private static void TakeOffer()
    {
        if (!SpecialOfferController.IsSpecialOfferActive)
            return;
        string product = SpecialOfferController.ActiveSpecialOffer.GetProductId();
        var offerPrice = SpecialOfferController.FindOfferPrice(product);
        var price = offerPrice ?? Shop.GetItemInfo(product)!.GetPrice(); // an offer names an item of the catalogue
        if (!IABController.CanPurchaseItem(price.RewardType, price.RewardValue))
            return;
        if (offerPrice is null)
            Shop.Purchase(product);
        else
            Shop.PurchasePromoItem(product, price.RewardType, price.RewardValue);
    }

    /// <summary>The two best cards of different types; of equal ones the fresher.</summary>
    private static void Equip()
    {
        Cards.ResetSelectedSkills();
        foreach (
            var card in Cards
                .GetAllSkillDatas()
                .Where(static card => card is { Amount: > 0, IsUpgrading: false })
                .OrderByDescending(static card => card.Stars)
                .ThenByDescending(static card => card.Health)
        )
            Cards.AddSkillToSelection(card);
    }

    private static void Repair(ActiveSkillData card)
    {
        if (Payment.TryBuy(card.GetRepairCosts(), SinkType.RepairSkillCard, () => Cards.SetSkillHealthToMaxValue(card)))
            Level.AddXp(card.Stars * Balancing.Instance.XpForSkillRepairMultipliedWithStars);
    }

    /// <summary>Everybody in turn, in the best version that he can pay.</summary>
    private void SummonHero()
    {
        foreach (var hero in Nation.Heroes.OrderBy(hero => lastHeroes.IndexOf(hero.Id)))
            for (int stars = hero.GetHeighestUnlockedVersion(); stars > 0; stars--)
                if (TrySummon(hero, Cards.GetHeroSkillDataByHeroId(hero.Id, stars)))
                {
                    lastHeroes.Remove(hero.Id);
                    lastHeroes.Add(hero.Id);
                    return;
                }
    }

    private static bool TrySummon(Hero hero, ActiveSkillData skill) =>
        Payment.TryBuy(
            new Reward(RewardType.Globes, hero.IapUnlocked ? 0 : skill.ManaCost, ""),
            SinkType.SummonHero,
            () =>
            {
                hero.SetActiveHeroSkillDataId(skill.ID);
                Nation.SetCurrentHero(hero);
                QuestController.Instance.CheckQuests(QuestType.Use, QuestTargetType.Hero, 1);
            }
        );

    /// <summary>The cheapest upgrade that gives him a card which he lacks.</summary>
    private static bool StartUpgrade()
    {
        var next = Cards
            .GetAllSkillDatas()
            .Where(static card =>
                card is { Amount: > 0, IsUpgrading: false }
                && !card.IsEpicSkill()
                && Cards.GetSkillDataOfHigherCategory(card) is { Amount: 0 } higher
                && higher.IsSkillUnlocked()
            )
            .MinBy(static card => card.UpgradePrice);
        if (next is null || CurrencyGold.Gold < next.UpgradePrice + GoldReserve)
            return false;
        Upgrade(next);
        return true;
    }

    private static void Upgrade(ActiveSkillData card)
    {
        Payment.TryBuy(
            new Reward(card.UpgradeCurrency, card.UpgradePrice, ""),
            SinkType.UpgradeSkill,
            card.StartSkillUpgrade
        );
        Level.AddXp(card.Stars * Balancing.Instance.XpForSkillUpgradeMultipliedWithStars);
    }
}
