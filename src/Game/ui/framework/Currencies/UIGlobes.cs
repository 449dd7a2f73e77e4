/*
 * Shows the globe balance while enabled; a tap outside the tutorials leads through WalletCounter
 * to the exchange screen.
 */
namespace Marchwyn.UI;

public sealed class UIGlobes : WalletCounter
{
    protected override void OpenPurchaseScreen() =>
        UIFeedbackController.Instance.OpenFeedbackScreen(
            FeedbackScreen.ExchangeToMana,
            new Reward(RewardType.Globes, 0, "")
        );

    protected override void Enabled()
    {
        CurrencyType = RewardType.Globes;
        CurrencyGlobe.OnPlayerGlobesChanged += SetCurrency;
        CurrencyGlobe.OnPlayerNotEnoughGlobes += HandleOnNotEnoughCurrency;
        // The balance may have changed while no handler was attached, so it is read afresh and
        // shown without animation.
        InitCurrency(CurrencyGlobe.Globes);
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrencyGlobe.OnPlayerGlobesChanged -= SetCurrency;
        CurrencyGlobe.OnPlayerNotEnoughGlobes -= HandleOnNotEnoughCurrency;
    }
}
