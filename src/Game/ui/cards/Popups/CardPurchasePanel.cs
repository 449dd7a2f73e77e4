namespace Marchwyn.UI;

/// <summary>
/// The base of the popups that charge for something done to a card. When a wallet is short, the missing amount is
/// offered once the popup has closed.
/// </summary>
public abstract class CardPurchasePanel : UIFeedbackPanelBase
{
    private Reward? notEnoughCurrencyCosts;

    public Image RepairCurrencyImage { get; set; }
    public Text RepairPriceText { get; set; }

    protected static string GetProductId(ActiveSkillData card) => $"{card.SkillType}*{card.Stars}";

    protected static void LogTransaction(string action, string uiLocation, ActiveSkillData card, Reward price)
    {
        var transaction = new TransactionEvent($"{action}:{card.SkillType}", GetProductId(card), uiLocation)
            .ReceivedItem(GetProductId(card), $"{card.SkillType}", 1)
            .Spent(price);
        if (GetBalance(price.RewardType) is null)
            transaction.SpentCurrency($"{price.RewardType}", "", price.RewardValue);
        AnalyticsController.Instance.LogAnalyticsTransaction(transaction);
    }

    /// <summary>Null for a kind of reward that has no wallet.</summary>
    protected static int? GetBalance(RewardType currency) =>
        currency switch
        {
            RewardType.Gold => CurrencyGold.Gold,
            RewardType.Rubies => CurrencyRuby.Rubies,
            RewardType.Globes => CurrencyGlobe.Globes,
            _ => null,
        };

    protected static void ShowPrice(Reward price, Image? icon, Text amount, bool isAffordable)
    {
        icon?.Sprite = PriceLabel.FindIcon(price.RewardType);
        amount.Value = $"{price.RewardValue}";
        amount.Color = PriceLabel.GetColor(isAffordable);
    }

    protected void ShowRepairPrice(ActiveSkillData card)
    {
        var price = GetRepairPrice(card);
        ShowPrice(price, RepairCurrencyImage, RepairPriceText, GetBalance(price.RewardType) >= price.RewardValue);
    }

    /// <summary>Takes the price and restores the card's health. The popup must still be open.</summary>
    protected void BuyRepair(ActiveSkillData card, Action? paid = null)
    {
        var price = GetRepairPrice(card);
        void Repair()
        {
            LogTransaction("repair", "TreasureScreen", card, price);
            paid?.Invoke();
            // this opens the card menu, which asks for no other repair while a popup is open
            SkillCardController.Instance.SetSkillHealthToMaxValue(card);
        }
        if (TryBuy(price, SinkType.RepairSkillCard, Repair))
            AudioLocator.GetAudio().PlaySound(SoundId.AnvilRepair);
    }

    /// <summary>After a refusal the caller closes the popup.</summary>
    protected bool TryBuy(Reward price, SinkType sinkType, Action deliver)
    {
        if (Payment.TryBuy(price, sinkType, deliver))
            return true;
        // globes come from the exchange, not from an offer
        if (price.RewardType != RewardType.Globes && GetBalance(price.RewardType) is { } balance)
            notEnoughCurrencyCosts = new Reward(price.RewardType, price.RewardValue - balance, "");
        return false;
    }

    protected override void Disabled()
    {
        base.Disabled();
        if (notEnoughCurrencyCosts is not { } missing)
            return;
        notEnoughCurrencyCosts = null;
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, missing);
    }

    // a repair that does not cost gold costs rubies
    private static Reward GetRepairPrice(ActiveSkillData card)
    {
        var costs = card.GetRepairCosts();
        return costs.RewardType == RewardType.Gold ? costs : new Reward(RewardType.Rubies, costs.RewardValue, "");
    }
}
