namespace Marchwyn.Brackwell.Sound;

/// <summary>The service that plays all sounds and music. <see cref="AudioLocator"/> hands it out.</summary>
public abstract class Audio : Component
{
    /// <summary>How a component with several sounds plays them.</summary>
    public enum PlayMode
    {
        PlayRandom = 0,
        PlayAll = 1,
    }

    public abstract bool MusicEnabled { get; set; }
    public abstract bool EffectsEnabled { get; set; }
    public abstract bool UiEffectsEnabled { get; set; }

    /// <summary>Plays a sound once; a volume of -1 means the one in the sound table.</summary>
    public abstract void PlaySound(SoundId soundId, float overrideVolumeScale = -1);

    public abstract void PlayDelayedSound(SoundId soundId, float delay, float overrideVolumeScale = -1);

    /// <summary>Cross-fades the mixer to a music layer, which starts from its beginning.</summary>
    public abstract void SetGameMusic(AudioController.GameMusic musicType);

    public abstract void SaveValues();

    public abstract void LoadValues();

    public abstract List<SoundEffectGroup>? GetSoundEffectGroupList();

    /// <summary>Puts a piece on a music layer and plays it at once.</summary>
    public abstract void SwitchMusicClipAndPlay(SoundId soundId, AudioController.GameMusic musicType, float playTime);

    public abstract Mixer? GetAudioMixer();

    [PublicAPI]
    public abstract MixerGroup? GetMusicAudioGroup();

    public abstract MixerGroup? GetEffectAudioGroup();

    [PublicAPI]
    public abstract MixerGroup? GetUiAudioGroup();

    public abstract Engine.Audio.Sound? GetAudioClip(SoundId soundId);

    /// <summary>Cross-fades to a piece on the layer of its type; a negative speed means the service's own.</summary>
    public abstract void SmoothlySwitchMusicAudioClipOnSource(
        SoundId soundId,
        float overrideBlendSpeed,
        float playtime
    );

    [PublicAPI]
    public abstract void SetMusicHighPassFreq(float herz);

    /// <summary>Silences everything for a while, without changing the player's switches.</summary>
    public abstract void SetMuteState(bool mute);

    public abstract void BlendMusicAudioSourceVolume(
        AudioController.GameMusic musicType,
        float targetVolume,
        float duration
    );
}
