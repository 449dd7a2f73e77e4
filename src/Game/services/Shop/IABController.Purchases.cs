/*
 * Takes an item from its product id to a paid and granted purchase. Both entry points, Purchase
 * and PurchasePromoItem, first pass FindItemToSell, which turns away what must not be sold.
 * Purchase then branches by type to a video, a chest, the wallet or the store, while a promo is
 * paid from the wallet. The wallet paths share TrySell and write their transaction only after it
 * returns true; the money path ends in a callback once the store has answered.
 */
namespace Marchwyn.Services;

/// <summary>Selling an item.</summary>
public sealed partial class IABController
{
    /// <summary>Raises the wallet's not-enough event when it is short.</summary>
    [PublicAPI]
    public static bool CanPurchaseItem(RewardType currency, int price) =>
        currency switch
        {
            RewardType.Gold => CurrencyGold.HasEnoughGold(price, true),
            RewardType.Rubies => CurrencyRuby.HasEnoughRubies(price, true),
            RewardType.Globes => CurrencyGlobe.HasEnoughGlobes(price, true),
            _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, "not a wallet's currency"),
        };

    /// <summary>Sells the item as its type says: for a wallet's currency, a video or money.</summary>
    public void Purchase(string productId)
    {
        LogVerbose("Purchase: " + productId);
        if (FindItemToSell(productId) is not { } item)
            return;
        // A prefix match, so each type that begins with "Video" leads to the same gold video.
        // Nothing is granted here, and no purchase time is stamped: the reward follows from the
        // event raised when the video has finished.
        if (item.Type.StartsWith("Video", StringComparison.Ordinal))
        {
            PurchaseWithGoldVideo();
            return;
        }
        // Stamped before the payment is decided, so an attempt that is then declined leaves its
        // stamp too.
        StampPurchaseTime();
        if (item.Type != IABItem.ExchangeType)
            PurchaseWithMoney(item);
        else if (item.IabCategory == Enums.IABCategory.Chest)
            ChestController.Instance.BuyChest(productId);
        else
            Exchange(item);
    }

    /// <summary>Sells the item at a special price.</summary>
    public void PurchasePromoItem(string productId, RewardType currency, int price)
    {
        // Checked before the lookup, so a wrong currency throws even when the product is unknown
        // or already owned.
        if (currency is not (RewardType.Gold or RewardType.Rubies or RewardType.Globes))
            throw new ArgumentOutOfRangeException(nameof(currency), currency, "not a wallet's currency");
        if (FindItemToSell(productId) is not { } item)
            return;
        StampPurchaseTime();
        // The sign of the price is dropped: -50 and 50 both cost 50.
        var promoPrice = new Reward(currency, Math.Abs(price), "");
        if (!TrySell(item, promoPrice))
            return;
        LogVerbose("PurchasePromoItem: " + productId);
        LogTransaction(
            new TransactionEvent("promo:" + item.Title, item.Title, "Shop", isPurchase: true).Spent(promoPrice),
            item
        );
        // Needs no check of the category: an item without heroes yields no ids, and so no event.
        TrackPurchasedHero(productId, isSale: true);
    }

    /// <summary>The heroes decide, not the owned list: a cloud record replaces only them.</summary>
    public bool IsOwnedHeroPack(IABItem item) =>
        GetDefaultIabItem(item.ProductID)?.IabCategory == Enums.IABCategory.Heroes
        && FindHeroes(new IabResult(item)).All(static hero => hero.IapUnlocked);

    public void TrackPurchasedHero(string productId, bool isSale)
    {
        foreach (int heroId in GetIabResultFromProductId(productId)?.HeroIds ?? [])
            AnalyticsController.Instance.LogEvent(
                "HeroPurchased",
                new() { ["Hero"] = Helpers.GetHeroEnumNameFromHeroId((Hero.HeroIds)heroId), ["Sale"] = isSale }
            );
    }

    /// <summary>
    /// The price is cut to a whole number just as GetPrice does it, so a price of 120.9 is charged
    /// and logged as 120.
    /// </summary>
    internal static void LogExchange(IABItem item) =>
        LogTransaction(
            new TransactionEvent(item.Title, item.Title, "Shop", isPurchase: true).SpentCurrency(
                item.Currency.ToString(),
                TransactionEvent.Premium,
                (int)item.Price
            ),
            item
        );

    /// <summary>Null for an unknown item, for the invitation, and for a hero pack whose heroes the player has bought.</summary>
    private IABItem? FindItemToSell(string productId)
    {
        if (GetItemInfo(productId) is not { } item)
        {
            DebugController.LogWarning($"Unable to get IABItem-Info of productId '{productId}', about purchase!");
            return null;
        }
        // All is true for an empty sequence, so an item of the Heroes category for which
        // FindHeroes yields nothing also counts as owned and is not sold.
        return item.Type == IABItem.InviteType || IsOwnedHeroPack(item) ? null : item;
    }

    private void Exchange(IABItem item)
    {
        if (!TrySell(item, item.GetPrice()))
            return;
        LogExchange(item);
        if (item.IabCategory == Enums.IABCategory.Heroes)
            TrackPurchasedHero(item.ProductID, isSale: false);
    }

    /// <summary>
    /// The grant is handed over as a callback, so Payment decides whether and when it runs. It is
    /// applied untracked because the callers log the transaction themselves once they get true.
    /// </summary>
    private bool TrySell(IABItem item, Reward price) =>
        Payment.TryBuyOrOfferCurrency(
            price,
            SinkType.Promo,
            () => ApplyItem(item.ProductID, isRestore: false, shouldBeTracked: false, showResultScreen: true)
        );

    /// <summary>
    /// A missing store and an unavailable one are treated alike: the purchase fails at once and the
    /// player sees the failure.
    /// </summary>
    private void PurchaseWithMoney(IABItem item)
    {
        if (Store is { IsAvailable: true } store)
            store.Buy(item.ProductID, Finish);
        else
            Finish(isPaid: false);

        // Here ApplyItem has to track the purchase, since nothing on the money path logs it
        // otherwise.
        void Finish(bool isPaid)
        {
            if (isPaid)
                ApplyItem(item.ProductID, isRestore: false, shouldBeTracked: true, showResultScreen: true);
            else
                SetIabFeedback(false, new IabResult(item), show: true);
        }
    }
}
