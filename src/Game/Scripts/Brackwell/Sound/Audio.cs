namespace Marchwyn.Brackwell.Sound;

/// <summary>Plays the game's sounds.</summary>
public abstract class Audio : Component
{
    /// <summary>Plays a sound once, as loud as the sound table says for -1.</summary>
    public abstract void PlaySound(SoundId soundId, float overrideVolumeScale);
}
