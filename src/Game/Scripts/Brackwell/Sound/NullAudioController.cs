namespace Marchwyn.Brackwell.Sound;

/// <summary>The null object used while no audio controller is registered.</summary>
public sealed class NullAudioController : Audio
{
    public override void PlaySound(SoundId soundId, float overrideVolumeScale) { }
}
