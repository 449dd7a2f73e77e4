/*
 * Writes a balance into a text and animates it with three tweens for colour, number and scale.
 * InitCurrency sets the number at once and has to come first, since later changes count up or down
 * from the last target. SetCurrency stops the running tweens before it starts new ones, and a lack
 * of currency plays a warning that leaves the balance alone.
 */
namespace Marchwyn.UI;

/// <summary>Shows a currency balance and animates its changes.</summary>
public class UICurrency : Component
{
    private const float ColorSeconds = 0.25f;
    private const float CountSeconds = 0.5f;
    private const float GrowSeconds = 0.5f;
    private const float ShrinkSeconds = 0.1f;
    private const float PunchedScale = 1.2f;
    private const float WarnSeconds = 0.2f;

    public delegate void OnCurrencyClickHandler();

    [PublicAPI]
    public static event OnCurrencyClickHandler? OnCurrencyClick;

    private Tween? colorTweener;
    private Tween? amountTweener;
    private Tween? scaleTweener;
    private Color startColor;
    /// <summary>
    /// The balance last set, which the text may not have reached yet. The next change starts from
    /// here, not from the number on screen.
    /// </summary>
    private int currencyTargetAmount;

    /// <summary>When set, it plays the "not enough" warning instead of the tweens.</summary>
    public Animator? CurrentAnimator { get; set; }
    public Text TextCurrency { get; set; }

    /// <summary>Punches the text's scale when the balance rises.</summary>
    public bool WithPunchTween { get; set; }
    public RewardType CurrencyType { get; set; }

    /// <summary>Opens the shop.</summary>
    public virtual void ActionOnClick() =>
        MainUIController.Instance.OpenScreen(GameScreen.Shop, Enums.IabShopType.CurrencyRubies);

    public virtual void HandleOnNotEnoughCurrency()
    {
        if (CurrentAnimator is not null)
        {
            CurrentAnimator.SetTrigger("StartNotEnough");
            return;
        }
        // a running count goes on, or the counter would stay at the old balance
        colorTweener?.Stop();
        scaleTweener?.Stop();
        // Back to the resting look first, or the ping-pong would return to a half-tinted colour
        // when warnings follow each other quickly.
        TextCurrency.Color = startColor;
        TextCurrency.Object.LocalScale = Vector3.One;
        colorTweener = TextCurrency.ColorTo(Color.Red, WarnSeconds).Loop(2, pingPong: true);
        scaleTweener = TextCurrency.Object.PunchScale(new Vector3(PunchedScale), WarnSeconds);
    }

    public virtual void InitCurrency(int amount) => SetCurrency(amount, true, true);

    /// <summary>The handler of a wallet's changed event.</summary>
    public virtual void SetCurrency(int totalAmount, int newAmount, bool increase) =>
        SetCurrency(totalAmount, increase, false);

    public virtual void CallOnClickEvent() => OnCurrencyClick?.Invoke();

    /// <summary>
    /// With init the number just appears. Otherwise, if the count from 100 to 150 is still running
    /// when 180 arrives, the text jumps to 150 and counts on to 180.
    /// </summary>
    public void SetCurrency(int amount, bool increase, bool init)
    {
        KillTweens();
        ResetColor();
        // a running count-up jumps to its end
        int from = init ? amount : currencyTargetAmount;
        SetAmount(from);
        currencyTargetAmount = amount;
        TextCurrency.Object.LocalScale = Vector3.One;
        if (init)
            return;
        colorTweener = TextCurrency.ColorTo(increase ? Color.Green : Color.Red, ColorSeconds).Loop(2, pingPong: true);
        if (increase && WithPunchTween)
            scaleTweener = TextCurrency
                .Object.ScaleTo(new Vector3(PunchedScale), GrowSeconds)
                .Ease(Ease.Linear)
                .OnEnd(OnScaleTweenerComplete);
        // single precision can't hold the balances of the rich
        amountTweener = Tweens.Number(
            0,
            1,
            CountSeconds,
            fraction => SetAmount(double.Lerp(from, amount, fraction)),
            this
        );
    }

    /// <summary>
    /// The cast cuts off the fraction, so a rising count shows its final number only once it gets
    /// there.
    /// </summary>
    public void SetAmount(double value) => TextCurrency.Value = $"{(int)value}";

    public void ResetColor() => TextCurrency.Color = Color.White;

    /// <summary>
    /// Leaves the text as it is, so a count stopped halfway keeps its number. The wallet counters
    /// put that right with InitCurrency when enabled again.
    /// </summary>
    public void KillTweens()
    {
        colorTweener?.Stop();
        amountTweener?.Stop();
        scaleTweener?.Stop();
    }

    protected override void Created() => startColor = TextCurrency.Color;

    protected override void Disabled() => KillTweens();

    /// <summary>
    /// Stored in the same field as the growth, so KillTweens can stop the shrinking too.
    /// </summary>
    private void OnScaleTweenerComplete() =>
        scaleTweener = TextCurrency.Object.ScaleTo(Vector3.One, ShrinkSeconds).Ease(Ease.InBack);
}
