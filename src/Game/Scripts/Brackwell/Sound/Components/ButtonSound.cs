namespace Marchwyn.Brackwell.Sound;

/// <summary>The sound of the button on the same object. It replaces the <see cref="DefaultControlSound"/>.</summary>
public abstract class ButtonSound : Component
{
    private Button button;

    public float Delay { get; set; }

    protected abstract void PlayClickSound();

    protected override void Enabled()
    {
        button = Object.GetRequired<Button>();
        button.Click += PlayClickSound;
    }

    protected override void Disabled() => button.Click -= PlayClickSound;
}
