/*
 * Counts the displayed gold towards each new total and plays a collect animation beside it. A
 * change event restarts the counting tween from the number now on screen, while delayed calls
 * trigger the animator and switch it off again.
 */
namespace Marchwyn.UI;

/// <summary>Shows the player's gold and animates each gain.</summary>
public sealed class GameUICoinCounter : Component
{
    private const string CountTweenId = "AnimateCoin";
    private const float TriggerDelaySeconds = 0.1f;
    private const float CollectSeconds = 2;

    /// <summary>
    /// The number on screen, not the balance: AnimateText updates it at every tween step.
    /// </summary>
    private int lastCoins;

    public Animator? Animator { get; set; }
    public Text TextGoldValue { get; set; }
    public Text? TextGoldAdd { get; set; }
    public float Duration { get; set; } = 0.5f;
    public float Delay { get; set; } = 0.25f;

    public void DoStartCollect()
    {
        Animator?.SetTrigger("StartCollect");
        // With the trigger delay of 0.1 seconds, the animator runs for about 2.1 seconds after a
        // change.
        CallLater(nameof(DisableAnimator), CollectSeconds);
    }

    public void DisableAnimator() => Animator?.IsEnabled = false;

    protected override void Created()
    {
        // Shows the starting balance without a tween and sets the value from which the first
        // change counts.
        AnimateText(CurrencyGold.Gold);
        DisableAnimator();
    }

    protected override void Enabled() => CurrencyGold.OnPlayerGoldChanged += HandleOnGameCoinsChanged;

    protected override void Disabled()
    {
        CurrencyGold.OnPlayerGoldChanged -= HandleOnGameCoinsChanged;
        // the animator hides a gain as it starts again with the HUD; switched off meanwhile, it would leave it standing
        CancelCalls();
    }

    private void HandleOnGameCoinsChanged(int totalCoins, int newAmount, bool increase)
    {
        // If a count from 100 to 200 is interrupted at 150 by a new total of 230, the next one
        // runs from 150 and the difference is 80.
        int from = lastCoins;
        int difference = totalCoins - from;
        Tweens.Stop(CountTweenId);
        // single precision can't hold the balances of the rich
        Tweens
            .Number(0, 1, Duration, fraction => AnimateText(double.Lerp(from, totalCoins, fraction)), this)
            .Ease(Ease.InOutSine)
            .Delay(Delay)
            .WithId(CountTweenId);
        if (Animator is null || TextGoldAdd is null)
            return;
        TextGoldAdd.Value = $"+{difference}";
        Animator.IsEnabled = true;
        // A DisableAnimator call left from the previous change would cut this animation short.
        CancelCalls();
        CallLater(nameof(DoStartCollect), TriggerDelaySeconds);
    }

    private void AnimateText(double coins)
    {
        lastCoins = (int)coins;
        TextGoldValue.Value = $"{lastCoins}";
    }
}
