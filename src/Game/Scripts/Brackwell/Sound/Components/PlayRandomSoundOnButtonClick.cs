/*
 * Plays one randomly picked entry of its list per call, after this component's own Delay; the
 * entry's Delay is not used.
 */
namespace Marchwyn.Brackwell.Sound;

public sealed class PlayRandomSoundOnButtonClick : ButtonSound
{
    public List<SoundProperty> Sounds { get; set; } = [];

    internal override void Play()
    {
        if (Sounds.Count == 0)
            return;
        var sound = SoundProperty.PickRandom(Sounds);
        SoundProperty.Play(sound.Id, Delay, sound.VolumeScaleOverride);
        DebugController.Log($"{sound.Id} of {Sounds.Count} sounds");
    }
}
