namespace Marchwyn.UI;

/// <summary>Lets a band of light run over its picture now and then.</summary>
public sealed class Gleam : Component
{
    public float EverySeconds { get; set; } = 4;

    protected override void Enabled() => CallRepeatedly(nameof(Run), 1, EverySeconds);

    protected override void Disabled() => CancelCalls(nameof(Run));

    private void Run()
    {
        var image = Object.Need<Image>();
        Tweens.Number(-1.5f, 1.5f, 0.7f, shine => image.Shine = shine, this).Ease(Ease.Linear);
    }
}
