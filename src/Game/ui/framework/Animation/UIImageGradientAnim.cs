namespace Marchwyn.UI;

/// <summary>Lets bands of light run over its picture: two, each at its own moments.</summary>
public sealed class UIImageGradientAnim : Component
{
    private Image? image;

    public float MinTime { get; set; } = 5;
    public float MaxTime { get; set; } = 7;
    public float Duration { get; set; } = 0.5f;

    // where a band begins and ends: the picture reaches from -1 to 1
    public float MinValue { get; set; } = -2;
    public float MaxValue { get; set; } = 2;

    protected override void Enabled()
    {
        image = Get<Image>();
        if (image is null)
            return;
        OnCompleteTween();
        CallAtRandom();
    }

    protected override void Disabled()
    {
        CancelCalls();
        Tweens.Stop(this);
    }

    private void CallAtRandom() => CallLater(nameof(AnimateGradient), RandomNumbers.Shared.Range(MinTime, MaxTime));

    private void AnimateGradient() =>
        Tweens.Number(image!.Shine, MaxValue, Duration, value => image.Shine = value, this).OnEnd(OnCompleteTween); // only called with a picture

    private void OnCompleteTween()
    {
        image!.Shine = MinValue; // as above
        CallAtRandom();
    }
}
