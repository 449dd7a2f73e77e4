/*
 * Trades gold or rubies for one globe per press and stays open for the next. Both actions build a
 * price and hand it to Exchange, which pays through Payment.TryBuy and then refreshes the amounts.
 * If the payment fails, Exchange stores the shortfall in notEnougCurrency and closes the popup;
 * Disabled then opens the offer for the missing currency.
 */
namespace Marchwyn.UI;

/// <summary>The popup that sells globes one at a time, for gold or rubies.</summary>
public sealed class UIExchangeToMana : UIFeedbackPanelBase, IFeedbackPanel
{
    // short, because several globes are bought with several presses
    private readonly PressGuard pressGuard = new(0.25f);
    /// <summary>
    /// What the failed payment lacked, kept from Exchange until Disabled; null if no offer is to
    /// follow.
    /// </summary>
    private Reward? notEnougCurrency;

    public Text TextGoldPrice { get; set; }
    public Text TextRubyPrice { get; set; }
    public SceneObject NormalManaPanel { get; set; }
    public SceneObject TargetManaPanel { get; set; }
    public Text TargetManaValueText { get; set; }
    public Text OwnedManaText { get; set; }
    public SceneObject ManaFx { get; set; }

    private static int GoldPrice => Balancing.Instance.GoldToGlobesExchangePrice();
    private static int RubyPrice => Balancing.Instance.RubiesToGlobesExchangePrice();

    /// <summary>
    /// A first parameter that is null or no Reward counts as 0, which selects the normal panel.
    /// </summary>
    void IFeedbackPanel.Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3) =>
        Init((param1 as Reward)?.RewardValue ?? 0);

    /// <param name="targetManaValue">The globes that the player is saving for; 0 for none. It is only shown.</param>
    public void Init(int targetManaValue)
    {
        NormalManaPanel.SetActive(targetManaValue < 1);
        TargetManaPanel.SetActive(targetManaValue >= 1);
        TargetManaValueText.Value = $"{targetManaValue}";
    }

    public void ActionExchangeGoldToMana() =>
        Exchange(new Reward(RewardType.Gold, GoldPrice, ""), CurrencyGold.Gold, "goldToGlobes");

    public void ActionExchangeRubiesToMana() =>
        Exchange(new Reward(RewardType.Rubies, RubyPrice, ""), CurrencyRuby.Rubies, "rubiesToGlobes");

    protected override void Enabled()
    {
        base.Enabled();
        notEnougCurrency = null;
        ShowAmounts();
    }

    protected override void Disabled()
    {
        base.Disabled();
        if (notEnougCurrency is not { } missing)
            return;
        // Cleared before the offer opens, so one failed payment leads to one offer.
        notEnougCurrency = null;
        UIFeedbackController.Instance.OpenFeedbackScreen(FeedbackScreen.NotEnoughCurrencyOffer, missing);
    }

    /// <summary>
    /// The callers read price and balance before the payment, so the shortfall and the logged price
    /// belong to this press: a price of 50 with a balance of 30 leaves 20 missing.
    /// </summary>
    private void Exchange(Reward price, int balance, string tradeName)
    {
        if (!pressGuard.TryPress())
            return;
        if (!Payment.TryBuy(price, SinkType.ExchangeToGlobes, static () => CurrencyGlobe.AddGlobes(1)))
        {
            notEnougCurrency = new Reward(price.RewardType, price.RewardValue - balance, "");
            ActionClose();
            return;
        }
        // The effect may still be active from the previous press, so it is switched off first to
        // be enabled anew.
        ManaFx.SetActive(false);
        ManaFx.SetActive(true);
        ShowAmounts();
        AnalyticsController.Instance.LogAnalyticsTransaction(
            new TransactionEvent($"exchange:{tradeName}", $"{tradeName}Exchange", "GlobesShop")
                .Received(new Reward(RewardType.Globes, 1, ""))
                .Spent(price)
        );
    }

    private void ShowAmounts()
    {
        PriceLabel.Show(TextGoldPrice, GoldPrice, CurrencyGold.Gold);
        PriceLabel.Show(TextRubyPrice, RubyPrice, CurrencyRuby.Rubies);
        OwnedManaText.Value = Texts.Get("Exchange.Owned").Replace("[Amount]", $"{CurrencyGlobe.Globes}");
    }
}
