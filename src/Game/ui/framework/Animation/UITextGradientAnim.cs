namespace Marchwyn.UI;

/// <summary>Lets a band of light run over its text, by itself or when it is told to.</summary>
public sealed class UITextGradientAnim : Component
{
    private static readonly Color Light = Color.Hex("#fffbe0");

    private Text text;

    public bool AutoPlay { get; set; }
    public float MinTime { get; set; } = 5;
    public float MaxTime { get; set; } = 7;
    public float Duration { get; set; } = 0.5f;

    // where a band begins and ends: the text reaches from -1 to 1
    public float MinValue { get; set; } = -2;
    public float MaxValue { get; set; } = 2;

    public void Trigger() => AnimateGradient();

    protected override void Created() => text = Object.Need<Text>();

    protected override void Enabled()
    {
        OnCompleteTween();
        if (AutoPlay)
            CallAtRandom();
    }

    protected override void Disabled() => CancelCalls();

    private void CallAtRandom() => CallLater(nameof(AnimateGradient), RandomNumbers.Shared.Range(MinTime, MaxTime));

    private void AnimateGradient() => Tweens.Number(MinValue, MaxValue, Duration, Shine, this).OnEnd(OnCompleteTween);

    private void OnCompleteTween()
    {
        Shine(MinValue);
        if (AutoPlay)
            CallAtRandom();
    }

    private void Shine(float place)
    {
        float half = Math.Max(1, text.Rect.Width / 2);
        foreach (ref var letter in text.Letters)
            letter.Color = Color.Lerp(text.Color, Light, Math.Max(0, 1 - 2 * Math.Abs(letter.Middle.X / half - place)));
    }
}
