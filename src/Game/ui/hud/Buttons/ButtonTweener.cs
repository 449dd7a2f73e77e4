namespace Marchwyn.UI;

/// <summary>Pulses the split button as a hint when an enemy heads for the player.</summary>
public sealed class ButtonTweener : Component
{
    private const float IntervalSeconds = 1.1f;

    private float nextHintTime;

    public IngameButtonType Type { get; set; }

    /// <summary>How far the pulse grows the object, as a fraction of its size.</summary>
    public float Strength { get; set; } = 0.3f;

    public float Seconds { get; set; } = 1;

    public bool IsTweenActive => Time.Now < nextHintTime;

    public void HandleOnFocusStarted()
    {
        if (!Object.IsActive || IsTweenActive)
            return;
        nextHintTime = Time.Now + IntervalSeconds;
        Object.LocalScale = Vector3.One;
        Object.PunchScale(new Vector3(Strength), Seconds, vibrato: 5);
    }

    protected override void Enabled()
    {
        if (Type == IngameButtonType.Split)
            SetSwarmIndicator.OnFocusStarted += HandleOnFocusStarted;
    }

    protected override void Disabled() => SetSwarmIndicator.OnFocusStarted -= HandleOnFocusStarted;
}
