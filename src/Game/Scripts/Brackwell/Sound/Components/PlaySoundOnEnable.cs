/*
 * Plays its list each time the component is enabled, not only the first time.
 */
namespace Marchwyn.Brackwell.Sound;

public sealed class PlaySoundOnEnable : Component
{
    public List<SoundProperty> Sounds { get; set; } = [];
    public Audio.PlayMode PlayMode { get; set; }

    protected override void Enabled() => SoundProperty.Play(Sounds, PlayMode);
}
