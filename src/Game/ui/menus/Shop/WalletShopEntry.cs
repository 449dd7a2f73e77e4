/*
 * Colours an entry's price by whether the player can pay it, and keeps the colour current while
 * the entry is enabled. Subclasses colour it once at the end of InitShopEntry, when the item is
 * known; afterwards the wallet events repeat it.
 */
namespace Marchwyn.UI;

/// <summary>The base of entries whose price turns red while the wallet of its currency is short.</summary>
public abstract class WalletShopEntry : UIShopEntry
{
    public void ColorizePrice(bool hasEnough) => SetPriceColor(PriceLabel.GetColor(hasEnough));

    /// <summary>If rubies are missing, their counter shows it too.</summary>
    public void ColorizePrice() => ColorizeByWallet(warnsOfRubies: true);

    /// <summary>
    /// An item in neither rubies nor gold keeps the colour it has.
    /// </summary>
    protected void ColorizeByWallet(bool warnsOfRubies)
    {
        if (CurrentIabItem.Currency == Enums.IabCurrency.Ruby)
            ColorizePrice(CurrencyRuby.HasEnoughRubies(Price, warnsOfRubies));
        else if (CurrentIabItem.Currency == Enums.IabCurrency.Gold)
            ColorizePrice(CurrencyGold.HasEnoughGold(Price, false));
    }

    protected override void Enabled()
    {
        base.Enabled();
        // Both wallets are watched whatever the item's currency; the handlers filter, so
        // subscribing does not depend on InitShopEntry having run.
        CurrencyRuby.OnPlayerRubiesChanged += HandleOnRubiesChanged;
        CurrencyGold.OnPlayerGoldChanged += HandleOnGoldChanged;
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrencyRuby.OnPlayerRubiesChanged -= HandleOnRubiesChanged;
        CurrencyGold.OnPlayerGoldChanged -= HandleOnGoldChanged;
    }

    private void HandleOnRubiesChanged(int total, int amount, bool increase)
    {
        if (CurrentIabItem.Currency == Enums.IabCurrency.Ruby)
            ColorizePrice();
    }

    private void HandleOnGoldChanged(int total, int amount, bool increase)
    {
        if (CurrentIabItem.Currency == Enums.IabCurrency.Gold)
            ColorizePrice();
    }
}
