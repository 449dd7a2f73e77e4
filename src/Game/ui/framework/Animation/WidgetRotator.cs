namespace Marchwyn.UI;

/// <summary>Rotates its widget continuously, as for the rays behind a reward.</summary>
public sealed class WidgetRotator : Component
{
    public float DegreesPerSecond { get; set; } = -12;

    protected override void Frame() => Object.LocalAngles = new Vector3(0, 0, Time.Cyclic * DegreesPerSecond % 360);
}
