namespace Marchwyn.Profile;

/// <summary>Takes a price from the wallet of its currency and delivers the goods, as one step on the disk.</summary>
public static class Payment
{
    /// <param name="warnsIfShort">The counter of a wallet that is short flashes.</param>
    public static bool IsAffordable(Reward price, bool warnsIfShort) =>
        price.RewardType switch
        {
            RewardType.Gold => CurrencyGold.HasEnoughGold(price.RewardValue, warnsIfShort),
            RewardType.Rubies => CurrencyRuby.HasEnoughRubies(price.RewardValue, warnsIfShort),
            RewardType.Globes => CurrencyGlobe.HasEnoughGlobes(price.RewardValue, warnsIfShort),
            _ => true,
        };

    /// <summary>False, with nothing changed, when the wallet is short or the price is in no wallet's currency.</summary>
    public static bool TryBuy(Reward price, SinkType sinkType, Action deliver)
    {
        bool isPaid = false;
        SaveController.Commit(() =>
        {
            isPaid = price.RewardType switch
            {
                RewardType.Gold => CurrencyGold.RemoveGold(price.RewardValue, sinkType),
                RewardType.Rubies => CurrencyRuby.RemoveRubies(price.RewardValue, sinkType),
                RewardType.Globes => CurrencyGlobe.RemoveGlobes(price.RewardValue, sinkType),
                _ => false,
            };
            if (isPaid)
                deliver();
        });
        if (isPaid && price.RewardValue > 0)
            AudioLocator
                .GetAudio()
                .PlaySound(price.RewardType == RewardType.Gold ? SoundId.PayCoins : SoundId.PayRubies);
        return isPaid;
    }

    /// <summary>Like <see cref="TryBuy"/>, and opens the not-enough-currency popup when that fails.</summary>
    public static bool TryBuyOrOfferCurrency(Reward price, SinkType sinkType, Action deliver)
    {
        if (TryBuy(price, sinkType, deliver))
            return true;
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, price);
        return false;
    }
}
