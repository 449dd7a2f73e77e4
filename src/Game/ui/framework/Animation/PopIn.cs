namespace Marchwyn.UI;

/// <summary>Lets its widget spring to its size whenever it appears.</summary>
public sealed class PopIn : Component
{
    private Tween? growth;

    public float Seconds { get; set; } = 0.28f;

    /// <summary>The share of its size with which it begins.</summary>
    public float From { get; set; } = 0.7f;

    protected override void Enabled()
    {
        growth?.Stop();
        Object.LocalScale = new Vector3(From);
        growth = Object.ScaleTo(1, Seconds).Ease(Ease.OutBack);
    }
}
