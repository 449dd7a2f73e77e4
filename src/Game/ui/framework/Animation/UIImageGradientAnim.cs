namespace Marchwyn.UI;

/// <summary>Sweeps a highlight over its image, on two independent random timers.</summary>
public sealed class UIImageGradientAnim : Component
{
    private Image? image;

    public float MinTime { get; set; } = 5;
    public float MaxTime { get; set; } = 7;
    public float Duration { get; set; } = 0.5f;

    // the start and end of a sweep; the image spans -1 to 1
    public float MinValue { get; set; } = -2;
    public float MaxValue { get; set; } = 2;

    protected override void Enabled()
    {
        image = Get<Image>();
        if (image is null)
            return;
        OnCompleteTween();
        ScheduleSweep();
    }

    protected override void Disabled()
    {
        CancelCalls();
        Tweens.Stop(this);
    }

    private void ScheduleSweep() => CallLater(nameof(AnimateGradient), RandomNumbers.Shared.Range(MinTime, MaxTime));

    private void AnimateGradient() =>
        // only scheduled when there is an image
        Tweens.Number(image!.Shine, MaxValue, Duration, value => image.Shine = value, this).OnEnd(OnCompleteTween);

    private void OnCompleteTween()
    {
        image!.Shine = MinValue; // only called when there is an image
        ScheduleSweep();
    }
}
