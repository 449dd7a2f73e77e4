/*
 * Turns a product id into content in the player's save. ApplyItem looks the item up, reduces it
 * for a restore and commits its content, ownership and statistics; GiveUserIabResultContent hands
 * out currencies, cards and heroes. Packs inside an item go back through ApplyItem, so a grant can
 * nest, and itemsBeingGranted stops cycles. purchaseTime has to be stamped before a grant, because
 * the purchase event passes it on. SetIabFeedback then records the outcome and opens a popup if
 * wanted.
 */
namespace Marchwyn.Services;

/// <summary>Granting an item, whatever paid for it.</summary>
public sealed partial class IABController
{
    private const string FirstRubiesKey = "FirstRubiesPurchased";
    private const int StarterCardCopies = 3;

    public delegate void OnInappItemPurchasedHandler(string productId, DateTime purchaseTime);

    /// <summary>Raised by every grant, gifts included.</summary>
    public static event OnInappItemPurchasedHandler? OnInappItemPurchased;

    /// <summary>The items whose packs are being granted; packs that contain each other would recurse for ever.</summary>
    private readonly HashSet<string> itemsBeingGranted = [];
    /// <summary>
    /// Overwritten by each grant, nested packs included. The outer item sets its feedback after its
    /// packs, so it is the one that remains.
    /// </summary>
    private IabResult? lastPurchase;
    private bool lastPurchaseWasSuccessful;
    /// <summary>
    /// Shared by an item and its nested packs, so their events report the same time.
    /// </summary>
    private DateTime purchaseTime;

    /// <param name="isRestore">A store delivers an owned item again, which then gives only its lasting content.</param>
    public void ApplyItem(string productId, bool isRestore, bool shouldBeTracked, bool showResultScreen)
    {
        // An unknown id ends here: nothing is granted, no event is raised and the last purchase
        // stays as it was.
        if (GetItemInfo(productId) is not { } item)
        {
            DebugController.LogWarning($"Purchase | Unable to apply item '{productId}', because IABItem is null!");
            return;
        }
        var result = new IabResult(item);
        // Cleared before the commit, so that the grant and the statistics see the same numbers: a
        // restored non-consumable with 500 gold gives 0 and adds 0 to GoldPurchased. Heroes, cards
        // and packs stay in the result.
        if (isRestore && IsNonConsumable(item))
            result.Legions = result.Gold = result.Rubies = result.XP = 0;
        // Content, ownership and statistics belong to one commit, so that a save doesn't hold one
        // without the others.
        SaveController.Commit(() =>
        {
            GiveUserIabResultContent(result, isRestore);
            LogVerbose($"Item '{productId}' successfully delivered!");
            // Raised inside the commit, after the content is given but before the statistics
            // change. Nested packs have raised theirs by then.
            SafeCall.Raise(this, OnInappItemPurchased, handler => handler(productId, purchaseTime));
            // Asks the catalogue, because a store item's category is derived from its id and may
            // differ.
            if (GetDefaultIabItem(productId)?.IabCategory == Enums.IABCategory.Heroes)
                AddOwnedItem(productId);
            InappStatistic.GoldPurchased += result.Gold;
            InappStatistic.RubiesPruchased += result.Rubies;
            InappStatistic.OverallMoneyInEuroSpend += GetItemPriceInEuro(item.CurrencySymbol, item.Price);
        });
        SetIabFeedback(true, result, showResultScreen);
        if (PushNotificationController.Instance.IsPushServiceInit && !isRestore && shouldBeTracked)
            PushNotificationController.Instance.SendTag("PayUser", "IAP");
    }

    /// <summary>
    /// Has its own commit because it can be called without ApplyItem, which wraps it in another.
    /// </summary>
    public void GiveUserIabResultContent(IabResult iabResult, bool isRestore) =>
        SaveController.Commit(() =>
        {
            LogVerbose("GiveUserIabResultContent: " + iabResult.ProductId);
            // The tests for more than 0 skip amounts that a restore has cleared, so no ruby
            // transaction is sent for them.
            if (iabResult.Gold > 0)
                CurrencyGold.AddGold(iabResult.Gold);
            if (iabResult.Rubies > 0)
                GiveRubies(iabResult, isRestore);
            if (iabResult.Mana > 0)
                CurrencyGlobe.AddGlobes(iabResult.Mana);
            if (iabResult.XP > 0)
                Level.AddXp(iabResult.XP);
            GiveCards(iabResult);
            foreach (var hero in FindHeroes(iabResult))
            {
                hero.UnlockHero(false, true);
                // ends his rental, whose timer would send him away
                if (Player.Instance.CurrentNation.GetCurrentHero() == hero)
                    Player.Instance.CurrentNation.SetCurrentHero(hero);
            }
            GivePacks(iabResult, isRestore);
            // A non-consumable of category Heroes reaches AddOwnedItem here and again in
            // ApplyItem, so adding an id twice has to stay harmless.
            if (IsNonConsumable(GetItemInfo(iabResult.ProductId)))
                AddOwnedItem(iabResult.ProductId);
        });

    /// <summary>Grants the item without the result popup.</summary>
    public void AddGift(string productID, bool tracked)
    {
        // Must come before ApplyItem, or the event would carry the time of an earlier grant.
        StampPurchaseTime();
        DebugController.Log("AddGift");
        ApplyItem(productID, isRestore: false, tracked, showResultScreen: false);
        // The catalogue is asked first, since GetItemInfo would log a second warning for an
        // unknown id.
        if (GetDefaultIabItem(productID) is not null && GetItemInfo(productID) is { } item)
            LogTransaction(new TransactionEvent("gift:" + item.Title, item.Title, "giftPanel"), item);
    }

    public void SetIabFeedback(bool success, IabResult iabResult, bool show)
    {
        // Recorded even when no popup is wanted, so the two queries below also cover silent
        // grants.
        lastPurchase = iabResult;
        lastPurchaseWasSuccessful = success;
        var popups = UIFeedbackController.Instance;
        // An error is shown even during the tutorial; only the success popup is held back there.
        if (show && !success)
            popups.OpenFeedbackScreen(FeedbackScreen.ShopPurchaseError);
        else if (show && !TutorialController.Instance.IsInTutorial)
            popups.OpenFeedbackScreen(FeedbackScreen.ShopPurchaseSuccess, GetItemInfo(iabResult.ProductId));
    }

    [PublicAPI]
    public IabResult? GetResultOfLastPurchase() => lastPurchase;

    [PublicAPI]
    public bool WasLastPurchaseSuccessful() => lastPurchaseWasSuccessful;

    /// <summary>The success popup reports that it has closed; nothing waits for that.</summary>
    public void IABFeedbackGuiClosed() { }

    private static void GiveCards(IabResult result)
    {
        // Copies count per skill id: a starter offer with two ids gives six cards, another item
        // with two ids gives two.
        int copies = result.ProductId == StarterOfferId ? StarterCardCopies : 1;
        foreach (int id in result.SkillIds)
            SkillCardController.Instance.AddSkillCardToInventory(id, copies, false);
    }

    /// <summary>Each hero is looked up in his own nation, which need not be the current one.</summary>
    private static IEnumerable<Hero> FindHeroes(IabResult result) =>
        result
            .HeroIds.Select(static id => Player.Instance.GetNationHeroByID((Hero.HeroIds)id))
            .OfType<Hero>()
            .Where(static hero => hero.Id != Hero.HeroIds.None);

    private static void LogTransaction(TransactionEvent transaction, IABItem received) =>
        AnalyticsController.Instance.LogAnalyticsTransaction(
            transaction.ReceivedItem(received.ProductID, received.IabCategory.ToString(), 1)
        );

    private void GiveRubies(IabResult result, bool isRestore)
    {
        LogVerbose("AddRubies: " + result.Rubies);
        CurrencyRuby.AddRubies(result.Rubies);
        // Restored rubies are added but neither mark the first purchase nor go to the server as a
        // new one.
        if (isRestore)
            return;
        // Only 0 is replaced, so later purchases leave the value alone.
        if (Preferences.GetInt(FirstRubiesKey) == 0)
            Preferences.Set(FirstRubiesKey, 2);
        LogVerbose($"GiveUserIabResultContent: {result.ProductId} AddRubies: {result.Rubies}");
        ServerCommunicationController.Instance.SendTransaction("gems", result.Rubies, "purchase");
    }

    private void GivePacks(IabResult result, bool isRestore)
    {
        // If A contains B and B contains A, granting A marks A, then B marks B and skips A with a
        // warning. An item that lists itself is stopped in the same way.
        itemsBeingGranted.Add(result.ProductId);
        try
        {
            foreach (string packId in result.Packs)
                if (itemsBeingGranted.Contains(packId))
                    DebugController.LogWarning(
                        $"Unable to apply Content '{packId}', its equal to Inapp-Item SKU -> would loop!"
                    );
                else
                    ApplyItem(packId, isRestore, shouldBeTracked: true, showResultScreen: true);
        }
        finally
        {
            // Runs even if a pack throws; an id left in the set would block that pack in later
            // grants. Since the mark ends with the grant, a pack listed twice is granted twice.
            itemsBeingGranted.Remove(result.ProductId);
        }
    }

    private void StampPurchaseTime() => purchaseTime = TimeController.GetServerOrLocalUtcTime();
}
