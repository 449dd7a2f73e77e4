namespace Marchwyn.UI;

public sealed class UIRubies : WalletCounter
{
    protected override void OpenPurchaseScreen() => FreeRubiesList.OpenInShop();

    protected override void Enabled()
    {
        CurrencyType = RewardType.Rubies;
        CurrencyRuby.OnPlayerRubiesChanged += SetCurrency;
        CurrencyRuby.OnPlayerNotEnoughRuby += HandleOnNotEnoughCurrency;
        InitCurrency(CurrencyRuby.Rubies);
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrencyRuby.OnPlayerRubiesChanged -= SetCurrency;
        CurrencyRuby.OnPlayerNotEnoughRuby -= HandleOnNotEnoughCurrency;
    }
}
