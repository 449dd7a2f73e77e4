namespace Marchwyn.UI;

/// <summary>Turns its widget about the middle, without an end: rays behind a reward.</summary>
public sealed class Spinning : Component
{
    public float DegreesPerSecond { get; set; } = -12;

    protected override void Frame() => Object.LocalAngles = new Vector3(0, 0, Time.Now * DegreesPerSecond % 360);
}
