namespace Marchwyn.Brackwell.Sound;

/// <summary>Plays the game's sounds.</summary>
public abstract class Audio : Component
{
    /// <summary>Plays a sound once; a volume of -1 means the one in the sound table.</summary>
    public abstract void PlaySound(SoundId soundId, float overrideVolumeScale);
}
