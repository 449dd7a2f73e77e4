namespace Marchwyn.Brackwell.Sound;

/// <summary>Makes every control answer a click, unless it has a <see cref="ButtonSound"/> of its own.</summary>
public sealed class DefaultControlSound : Component
{
    protected override void Enabled() => Control.AnyClicked += HandleOnAnyClicked;

    protected override void Disabled() => Control.AnyClicked -= HandleOnAnyClicked;

    private void HandleOnAnyClicked(Control control)
    {
        if (!control.IsUsable)
            AudioLocator.GetAudio().PlaySound(SoundId.ButtonDisabled);
        else if (control.Get<ButtonSound>() == null)
            AudioLocator.GetAudio().PlaySound(SoundId.Button);
    }
}
