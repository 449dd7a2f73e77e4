namespace Marchwyn.UI;

/// <summary>Shows how much of something the player owns, and counts along when that changes.</summary>
public class UICurrency : Component
{
    private const float ColorSeconds = 0.25f;
    private const float CountSeconds = 0.5f;
    private const float SwellSeconds = 0.5f;
    private const float ShrinkSeconds = 0.1f;
    private const float Swollen = 1.2f;
    private const float WarnSeconds = 0.2f;

    public delegate void OnCurrencyClickHandler();

    public static event OnCurrencyClickHandler? OnCurrencyClick;

    private Tween? colorTweener;
    private Tween? amountTweener;
    private Tween? scaleTweener;
    private Color startColor;
    private int currencyTargetAmount;

    /// <summary>When there is one, it shows by itself that there is too little.</summary>
    public Animator? CurrentAnimator { get; set; }
    public Text TextCurrency { get; set; }

    /// <summary>Swells when there is more.</summary>
    public bool WithPunchTween { get; set; }
    public RewardType CurrencyType { get; set; }

    /// <summary>Leads to where more can be had.</summary>
    public virtual void ActionOnClick() =>
        MainUIController.Instance.OpenScreen(GameScreen.Shop, Enums.IabShopType.CurrencyRubies);

    public virtual void HandleOnNotEnoughCurrency()
    {
        if (CurrentAnimator is not null)
        {
            CurrentAnimator.SetTrigger("StartNotEnough");
            return;
        }
        KillTweens();
        TextCurrency.Color = startColor;
        TextCurrency.Object.LocalScale = Vector3.One;
        colorTweener = TextCurrency.ColorTo(Color.Red, WarnSeconds).Loop(2, thereAndBack: true);
        scaleTweener = TextCurrency.Object.PunchScale(new Vector3(Swollen), WarnSeconds);
    }

    public virtual void InitCurrency(int amount) => SetCurrency(amount, true, true);

    /// <summary>Follows the wallet.</summary>
    public virtual void SetCurrency(int totalAmount, int newAmount, bool increase) =>
        SetCurrency(totalAmount, increase, false);

    public virtual void CallOnClickEvent() => OnCurrencyClick?.Invoke();

    public void SetCurrency(int amount, bool increase, bool init)
    {
        KillTweens();
        ResetColor();
        // a count that still runs jumps to its end
        int from = init ? amount : currencyTargetAmount;
        SetAmount(from);
        currencyTargetAmount = amount;
        TextCurrency.Object.LocalScale = Vector3.One;
        if (init)
            return;
        colorTweener = TextCurrency
            .ColorTo(increase ? Color.Green : Color.Red, ColorSeconds)
            .Loop(2, thereAndBack: true);
        if (increase && WithPunchTween)
            scaleTweener = TextCurrency
                .Object.ScaleTo(new Vector3(Swollen), SwellSeconds)
                .Ease(Ease.Linear)
                .OnEnd(OnScaleTweenerComplete);
        amountTweener = Tweens.Number(from, amount, CountSeconds, SetAmount, this);
    }

    public void SetAmount(float value) => TextCurrency.Value = $"{(int)value}";

    public void ResetColor() => TextCurrency.Color = Color.White;

    public void KillTweens()
    {
        colorTweener?.Stop();
        amountTweener?.Stop();
        scaleTweener?.Stop();
    }

    protected override void Created() => startColor = TextCurrency.Color;

    protected override void Disabled() => KillTweens();

    private void OnScaleTweenerComplete() =>
        scaleTweener = TextCurrency.Object.ScaleTo(Vector3.One, ShrinkSeconds).Ease(Ease.InBack);
}
