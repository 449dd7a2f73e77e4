/*
 * Animates the gold counter in the top bar while enabled: balance changes go to the base class,
 * which reacts to gains only, and a lack of gold sets its own trigger.
 */
namespace Marchwyn.UI;

public sealed class TriggerTopBarGoldAnimation : TopBarCurrencyTrigger
{
    protected override void Enabled()
    {
        CurrencyGold.OnPlayerGoldChanged += HandleOnBalanceChanged;
        CurrencyGold.OnPlayerNotEnoughGold += HandleOnPlayerHasEnoughGold;
    }

    protected override void Disabled()
    {
        CurrencyGold.OnPlayerGoldChanged -= HandleOnBalanceChanged;
        CurrencyGold.OnPlayerNotEnoughGold -= HandleOnPlayerHasEnoughGold;
    }

    private void HandleOnPlayerHasEnoughGold() => Get<Animator>()?.SetTrigger("StartNotEnough");
}
