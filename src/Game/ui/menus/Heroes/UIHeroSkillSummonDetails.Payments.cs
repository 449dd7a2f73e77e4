/*
 * Handles the two ways to get a hero: a summons for globes, which is free for a permanent hero,
 * and the purchase that makes him permanent. Both work on the hero and star level selected in the
 * other half of the class. A summons changes the nation's hero inside the save or payment, and
 * then updates the buttons and raises OnHeroSummoned. A purchase first checks that the player has
 * enough game currency, and is then left to IABController.
 */
namespace Marchwyn.UI;

// Paying for a summons, and for keeping a hero.
public sealed partial class UIHeroSkillSummonDetails
{
    public void ActionSummonSkill()
    {
        // also the second of two quick presses
        if (IsSummoned || !IsStarUnlocked)
            return;
        // Taken once, so that price, delivery, log and event all concern the same hero and level.
        var (hero, skill) = (ShownHero, SkillData);
        var price = new Reward(RewardType.Globes, hero.IapUnlocked ? 0 : skill.ManaCost, "");
        // A permanent hero needs no payment, so the change is committed directly. Otherwise TryBuy
        // receives Summon as the delivery, and on a refusal the player is offered an exchange.
        if (hero.IapUnlocked)
            SaveController.Commit(Summon);
        else if (!Payment.TryBuy(price, SinkType.SummonHero, Summon))
        {
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.ExchangeToMana, price);
            return;
        }
        SetSummonButton();
        SafeCall.Raise(this, OnHeroSummoned, handler => handler(hero.Id));
        // the tutorial, which hides the offer, may have ended with this event
        SetPurchaseButton();

        void Summon()
        {
            // The skill is set before the hero becomes current, so that whoever then reads the
            // current hero finds the chosen star level.
            hero.SetActiveHeroSkillDataId(skill.ID);
            Player.Instance.CurrentNation.SetCurrentHero(hero);
            QuestController.Instance.CheckQuests(QuestType.Use, QuestTargetType.Hero, 1);
            if (!TutorialController.Instance.IsPlayingHeroTutorial)
                LogSummons(hero, skill.Stars, price.RewardValue);
        }
    }

    public void ActionUnlockHeroPermanent()
    {
        // A press has no effect if the hero is already permanent or has no item in the store.
        if (ShownHero.IapUnlocked || PermanentItem is not { } item)
            return;
        if (FindMissingCurrency(GetPrice(item)) is { } missing)
        {
            UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, missing);
            return;
        }
        // The screen is opened before the purchase starts. An item of the Heroes category stays
        // with the hero screen, others lead to the shop.
        MainUIController.Instance.OpenScreen(
            item.IabCategory == Enums.IABCategory.Heroes ? GameScreen.Hero : GameScreen.Shop,
            Enums.IabShopType.CurrencyRubies
        );
        // This is the same lookup as in GetPrice, so the price charged for an offer is the one
        // shown and checked.
        if (SpecialOfferController.FindOfferPrice(item.ProductID) is { } offer)
            IABController.Instance.PurchasePromoItem(item.ProductID, offer.RewardType, offer.RewardValue);
        else
            IABController.Instance.Purchase(item.ProductID);
    }

    private static Reward GetPrice(IABItem item) =>
        SpecialOfferController.FindOfferPrice(item.ProductID) ?? item.GetPrice();

    /// <summary>What the player lacks for the item; null if he can pay, or the price is money.</summary>
    private static Reward? FindMissingCurrency(Reward cost)
    {
        int price = cost.RewardValue;
        // A currency that suffices fails its condition and falls through to null, like a price in
        // money.
        return cost.RewardType switch
        {
            RewardType.Gold when !CurrencyGold.HasEnoughGold(price, true) => Lack(CurrencyGold.Gold),
            RewardType.Rubies when !CurrencyRuby.HasEnoughRubies(price, true) => Lack(CurrencyRuby.Rubies),
            RewardType.Globes when !CurrencyGlobe.HasEnoughGlobes(price, true) => Lack(CurrencyGlobe.Globes),
            _ => null,
        };

        // Only the difference is reported: a price of 500 with a balance of 320 lacks 180.
        Reward Lack(int balance) => new(cost.RewardType, price - balance, "");
    }

    private static void LogSummons(Hero hero, int stars, int globes)
    {
        string name = Helpers.GetHeroEnumNameFromHeroId(hero.Id);
        // Hero and level form one name, so two stars give the hero's name followed by *2.
        string version = $"{name}*{stars}";
        var analytics = AnalyticsController.Instance;
        analytics.LogEvent("SummonedHero", new() { ["Hero"] = version, ["Purchased"] = hero.IapUnlocked });
        analytics.SetUserProperty("CurrentSummonedHero", version);
        analytics.LogAnalyticsTransaction(
            new TransactionEvent("summonHero:" + name, version, "HeroShop")
                .ReceivedItem(version, "SummonHero", 1)
                .SpentCurrency("Globes", TransactionEvent.Premium, globes)
        );
    }
}
