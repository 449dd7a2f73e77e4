namespace Marchwyn.Brackwell.Sound;

public sealed class PlaySoundOnButtonClick : ButtonSound
{
    public SoundId Sound { get; set; } = SoundId.Button;

    protected override void PlayClickSound() => SoundProperty.Play(Sound, Delay, -1);
}
