/*
 * Feeds ruby balance changes to the base class, which plays the arrival animation for gains.
 */
namespace Marchwyn.UI;

public sealed class TriggerTopBarRubiesAnimation : TopBarCurrencyTrigger
{
    protected override void Enabled() => CurrencyRuby.OnPlayerRubiesChanged += HandleOnBalanceChanged;

    protected override void Disabled() => CurrencyRuby.OnPlayerRubiesChanged -= HandleOnBalanceChanged;
}
