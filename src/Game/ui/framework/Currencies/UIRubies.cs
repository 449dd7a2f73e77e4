/*
 * Shows the ruby balance while enabled. A tap outside the tutorials opens either the list of free
 * rubies or a popup, depending on what PreOfferwallController reports at that moment.
 */
namespace Marchwyn.UI;

public sealed class UIRubies : WalletCounter
{
    /// <summary>The shop sells no rubies: without a task that pays, a popup says where they are won.</summary>
    protected override void OpenPurchaseScreen()
    {
        if (PreOfferwallController.Instance.HasRubiesToEarn)
            FreeRubiesList.OpenInShop();
        else
            UIFeedbackController.Instance.OpenFeedbackScreen(
                FeedbackScreen.NotEnoughCurrencyOffer,
                new Reward(RewardType.Rubies, 0, "")
            );
    }

    protected override void Enabled()
    {
        CurrencyType = RewardType.Rubies;
        CurrencyRuby.OnPlayerRubiesChanged += SetCurrency;
        CurrencyRuby.OnPlayerNotEnoughRuby += HandleOnNotEnoughCurrency;
        // Sets the starting point for the next count; without it the first change would count from
        // an outdated balance.
        InitCurrency(CurrencyRuby.Rubies);
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrencyRuby.OnPlayerRubiesChanged -= SetCurrency;
        CurrencyRuby.OnPlayerNotEnoughRuby -= HandleOnNotEnoughCurrency;
    }
}
