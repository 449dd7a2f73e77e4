namespace Marchwyn.Brackwell.Sound;

/// <summary>Stands in while there is nobody to play sounds, so that nobody has to ask.</summary>
public sealed class NullAudioController : Audio
{
    public override void PlaySound(SoundId soundId, float overrideVolumeScale) { }
}
