/*
 * Plays one fixed sound after Delay, at the sound table's volume.
 */
namespace Marchwyn.Brackwell.Sound;

public sealed class PlaySoundOnButtonClick : ButtonSound
{
    public SoundId Sound { get; set; } = SoundId.Button;

    internal override void Play() => SoundProperty.Play(Sound, Delay, -1);
}
