namespace Marchwyn.UI;

/// <summary>Scales its widget up with an overshoot whenever it is enabled.</summary>
public sealed class PopIn : Component
{
    private Tween? scaleTween;

    public float Seconds { get; set; } = 0.28f;

    /// <summary>The initial scale.</summary>
    public float From { get; set; } = 0.7f;

    protected override void Enabled()
    {
        scaleTween?.Stop();
        Object.LocalScale = new Vector3(From);
        scaleTween = Object.ScaleTo(1, Seconds).Ease(Ease.OutBack);
    }
}
