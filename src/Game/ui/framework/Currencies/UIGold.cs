/*
 * Shows the gold balance while enabled; a tap outside the tutorials opens the shop at its gold
 * packs.
 */
namespace Marchwyn.UI;

public sealed class UIGold : WalletCounter
{
    protected override void OpenPurchaseScreen() =>
        MainUIController.Instance.OpenScreen(
            GameScreen.Shop,
            Enums.IabShopType.CurrencyGold,
            Enums.IABCategory.Goldpack
        );

    protected override void Enabled()
    {
        CurrencyType = RewardType.Gold;
        CurrencyGold.OnPlayerGoldChanged += SetCurrency;
        CurrencyGold.OnPlayerNotEnoughGold += HandleOnNotEnoughCurrency;
        InitCurrency(CurrencyGold.Gold);
    }

    protected override void Disabled()
    {
        // Stops the tweens of the base class, which would otherwise go on after the counter is
        // disabled.
        base.Disabled();
        CurrencyGold.OnPlayerGoldChanged -= SetCurrency;
        CurrencyGold.OnPlayerNotEnoughGold -= HandleOnNotEnoughCurrency;
    }
}
