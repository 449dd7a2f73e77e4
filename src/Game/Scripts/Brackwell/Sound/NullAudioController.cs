/*
 * Implements Audio with methods that do nothing and queries that return null, so that callers can
 * send requests without first asking whether there is a sound system. Requests need no check, but
 * whoever uses a query's result must be ready for null.
 */
namespace Marchwyn.Brackwell.Sound;

/// <summary>The null object used while no audio controller is registered.</summary>
public sealed class NullAudioController : Audio
{
    /// <summary>
    /// The three switches start as false and only remember what is assigned, since saving and
    /// loading do nothing here.
    /// </summary>
    public override bool MusicEnabled { get; set; }
    public override bool EffectsEnabled { get; set; }
    public override bool UiEffectsEnabled { get; set; }

    public override void PlaySound(SoundId soundId, float overrideVolumeScale = -1) { }

    public override void PlayDelayedSound(SoundId soundId, float delay, float overrideVolumeScale = -1) { }

    public override void SetGameMusic(AudioController.GameMusic musicType) { }

    public override void SaveValues() { }

    public override void LoadValues() { }

    /// <summary>
    /// Null rather than an empty list, so callers need a null check before they go through the
    /// groups, as DynamicMusicController does.
    /// </summary>
    public override List<SoundEffectGroup>? GetSoundEffectGroupList() => null;

    public override void SwitchMusicClipAndPlay(
        SoundId soundId,
        AudioController.GameMusic musicType,
        float playTime
    ) { }

    public override Mixer? GetAudioMixer() => null;

    public override MixerGroup? GetMusicAudioGroup() => null;

    public override MixerGroup? GetEffectAudioGroup() => null;

    public override MixerGroup? GetUiAudioGroup() => null;

    /// <summary>
    /// Null for every id, including ids that the sound table knows.
    /// </summary>
    public override Engine.Audio.Sound? GetAudioClip(SoundId soundId) => null;

    public override void SmoothlySwitchMusicAudioClipOnSource(
        SoundId soundId,
        float overrideBlendSpeed,
        float playtime
    ) { }

    public override void SetMusicHighPassFreq(float herz) { }

    public override void SetMuteState(bool mute) { }

    public override void BlendMusicAudioSourceVolume(
        AudioController.GameMusic musicType,
        float targetVolume,
        float duration
    ) { }
}
