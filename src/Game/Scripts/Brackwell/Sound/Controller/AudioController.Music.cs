/*
 * Two kinds of cross-fade can run side by side. SetGameMusic moves the mixer's two layer volumes
 * against each other, while SmoothlySwitchMusicAudioClipOnSource swaps the piece on a single
 * source: the old one moves to a temporary source and sinks there as the new one rises. Both run
 * through CrossFade. A source's volume can also be set by PlayMusic or by a tween from
 * BlendMusicAudioSourceVolume; these call StopVolumeFades first, so that they don't work against a
 * fade already under way.
 */
namespace Marchwyn.Brackwell.Sound;

using Marchwyn.Engine.Audio;

// The two music layers: the mixer cross-fades between them, and each has a source that plays one piece.
public sealed partial class AudioController
{
    public enum GameMusic
    {
        MainTheme = 0,
        BattleTheme = 1,
    }

    private const string MainLayerParameter = "VolumeMainMusic";
    private const string BattleLayerParameter = "VolumeBattleMusic";

    // positions come from clocks that count whole seconds; seeking by less would only stutter
    private const float SamePositionSeconds = 1.5f;

    private readonly List<SoundSource> tempAudioSources = [];
    /// <summary>
    /// The layer heard, or already being faded in: it changes when a cross-fade begins, not when it
    /// ends.
    /// </summary>
    private GameMusic currentMusic = GameMusic.MainTheme;
    private Routine? layerCrossFade;
    private Routine? clipCrossFade;
    private Tween? mainVolumeFade;
    private Tween? battleVolumeFade;

    /// <summary>The source that the clip cross-fade raises, until something else takes over its volume.</summary>
    private SoundSource? sourceBlendingIn;

    public float BlendSpeed { get; set; } = 0.3f;
    public float InSpeedModifier { get; set; } = 2;
    public float OffSpeedModifier { get; set; } = 0.9f;

    public override void SetGameMusic(GameMusic musicType)
    {
        if (musicType == currentMusic)
            return;
        // Otherwise two routines would set the same mixer values in each frame. BlendMusicVolume
        // isn't an iterator itself, so it reads the present values at this call, and a fade turned
        // round halfway goes on without a jump.
        layerCrossFade?.Stop();
        layerCrossFade = StartRoutine(BlendMusicVolume(musicType));
    }

    public override void SwitchMusicClipAndPlay(SoundId soundId, GameMusic musicType, float playTime)
    {
        if (FindPlayableRow(soundId) is not { } row)
            return;
        if (LoadAudioClipFromResources(row.Path) is not { } clip)
        {
            DebugController.LogWarning(
                $"Unable to play sound with id {row.UniqueSoundId}, clip at path '{row.Path}' not found!"
            );
            return;
        }
        var source = GetLayerSource(musicType);
        // A playTime of 0 or less accepts any position. Else it is wrapped to the clip: for a clip
        // of 60 seconds, 125 means 5, so a source at 4 plays on and one at 8 is restarted.
        bool isAtPosition = playTime <= 0 || Math.Abs(playTime % clip.Seconds - source.Position) < SamePositionSeconds;
        if (source.Sound != clip || !source.IsPlaying || !isAtPosition)
            PlayMusic(source, clip, row.VolumeScale, playTime);
    }

    public override void SmoothlySwitchMusicAudioClipOnSource(SoundId soundId, float overrideBlendSpeed, float playtime)
    {
        if (GetSoundEffectFromDict(soundId) is not { } row)
            Warn("SoundEffect is unknown!");
        else if (GetAudioSource(row.Type) is not { } source)
            Warn($"no AudioSource of type '{row.Type}' found!");
        else if (LoadAudioClipFromResources(row.Path) is not { } clip)
            Warn($"no AudioClip could be loaded at path '{row.Path}'!");
        else if (!source.IsPlaying)
            PlayMusic(source, clip, source.Volume, playtime);
        else if (source.Sound != clip)
        {
            var temp = GetTempAudioSourceByType(row.Type);
            // Has to come before PlayMusic, which stops the source and gives it the new clip.
            temp.TakeOverFrom(source);
            // Starts silent, and before the blend is set up, which reads this volume as its start
            // and sets the sourceBlendingIn that PlayMusic clears.
            PlayMusic(source, clip, 0, playtime);
            clipCrossFade?.Stop();
            clipCrossFade = StartRoutine(BlendAudioSourcesInOut(temp, source, row, overrideBlendSpeed));
        }

        void Warn(string reason) => DebugController.LogWarning($"Unable to switch to clip '{soundId}', {reason}");
    }

    public override void BlendMusicAudioSourceVolume(GameMusic musicType, float targetVolume, float duration)
    {
        var source = GetLayerSource(musicType);
        StopVolumeFades(source);
        // A source that isn't playing, or a duration of 0, gets the target volume at once.
        if (!source.IsPlaying || duration <= 0)
        {
            source.Volume = targetVolume;
            return;
        }
        var fade = Tweens.Number(source.Volume, targetVolume, duration, volume => source.Volume = volume, source);
        (musicType == GameMusic.MainTheme ? ref mainVolumeFade : ref battleVolumeFade) = fade.Ease(Ease.InOutSine);
    }

    private SoundSource GetLayerSource(GameMusic musicType) =>
        musicType == GameMusic.MainTheme ? MusicMainAudioSource : MusicBattleAudioSource;

    private void PlayMusic(SoundSource source, Sound clip, float volume, float playTime)
    {
        StopVolumeFades(source);
        var previous = source.Sound;
        source.Stop();
        source.Sound = clip;
        source.Volume = volume;
        source.Pitch = 1;
        // Wraps a time past the end, as from a clock that runs on: 130 in a clip of 60 seconds
        // starts at 10. A negative time starts at 0.
        source.Position = Math.Max(0, playTime) % clip.Seconds;
        source.Play();

        // a piece takes ten megabytes, and loads again within milliseconds
        if (previous != clip)
            previous?.Unload();
    }

    private void StopVolumeFades(SoundSource source)
    {
        (source == MusicMainAudioSource ? mainVolumeFade : battleVolumeFade)?.Stop();
        // A clip cross-fade isn't stopped here, only told to leave this source's volume alone; it
        // still has the old piece to fade out and destroy.
        if (sourceBlendingIn == source)
            sourceBlendingIn = null;
    }

    private IEnumerator<Wait> BlendMusicVolume(GameMusic musicType)
    {
        currentMusic = musicType;
        var (parameterIn, parameterOut, onVolume) =
            musicType == GameMusic.BattleTheme
                ? (BattleLayerParameter, MainLayerParameter, BattleOnVolume)
                : (MainLayerParameter, BattleLayerParameter, MusicOnVolume);
        float startIn = MainMixer.Get(parameterIn);
        float startOut = MainMixer.Get(parameterOut);
        GetLayerSource(musicType).Position = 0;
        return CrossFade(
            BlendSpeed,
            (progressIn, progressOut) =>
            {
                MainMixer.Set(parameterIn, float.Lerp(startIn, onVolume, progressIn));
                MainMixer.Set(parameterOut, float.Lerp(startOut, OffVolume, progressOut));
            }
        );
    }

    private IEnumerator<Wait> BlendAudioSourcesInOut(
        SoundSource sourceToBlendOut,
        SoundSource sourceToBlendIn,
        SoundEffect soundEffect,
        float overrideBlendSpeed
    )
    {
        float startIn = sourceToBlendIn.Volume;
        float startOut = sourceToBlendOut.Volume;
        sourceBlendingIn = sourceToBlendIn;
        return CrossFade(
            overrideBlendSpeed < 0 ? BlendSpeed : overrideBlendSpeed,
            (progressIn, progressOut) =>
            {
                if (sourceBlendingIn == sourceToBlendIn)
                    sourceToBlendIn.Volume = float.Lerp(startIn, soundEffect.VolumeScale, progressIn);
                sourceToBlendOut.Volume = float.Lerp(startOut, 0, progressOut);
                // Reached once, in the last frame of the fade; GetTempAudioSourceByType later
                // clears the dead source from its list.
                if (progressIn >= 1 && progressOut >= 1)
                    sourceToBlendOut.Object.Destroy();
            }
        );
    }

    /// <summary>Reports the progress of the rising and the falling side in every frame, until both are 1.</summary>
    private IEnumerator<Wait> CrossFade(float speed, Action<float, float> apply)
    {
        float progressIn = 0;
        float progressOut = 0;
        while (progressIn < 1 || progressOut < 1)
        {
            // With the default speeds the rising side gains 0.3 * 2 = 0.6 a second and is done
            // after about 1.7 seconds, the falling side 0.27 and after about 3.7, so the two
            // overlap. The speed must be above 0, or the loop never ends.
            progressIn = Math.Min(1, progressIn + Time.Delta * speed * InSpeedModifier);
            progressOut = Math.Min(1, progressOut + Time.Delta * speed * OffSpeedModifier);
            apply(progressIn, progressOut);
            yield return Wait.NextFrame;
        }
    }

    private SoundSource GetTempAudioSourceByType(SoundEffect.SoundType type)
    {
        string name = $"TempAudioSource_{type}";
        // Sources whose blend has ended are destroyed but still listed; one that is still fading
        // is found by its name and used again.
        tempAudioSources.RemoveAll(static source => !source.Exists());
        if (tempAudioSources.Find(source => source.Name == name) is { } existing)
            return existing;
        var created = new SceneObject(name, Object).Add<SoundSource>();
        created.FadeOutSeconds = MusicBattleAudioSource.FadeOutSeconds;
        tempAudioSources.Add(created);
        return created;
    }

    private void SetInitialMusicVolume(SoundSource audioSource, SoundEffect.SoundType type)
    {
        if (audioSource.Sound is { } clip && GetSoundEffectFromClipAndGroupInfo("Music", type, clip) is { } row)
            audioSource.Volume = Math.Clamp(row.VolumeScale, 0, 1);
    }

    /// <summary>
    /// The clip's name need only be the end of the row's path, in the same case; the first such row
    /// with the right type wins, in the order of the groups.
    /// </summary>
    private SoundEffect? GetSoundEffectFromClipAndGroupInfo(
        string groupName,
        SoundEffect.SoundType soundType,
        Sound clip
    ) =>
        SoundEffectGroups
            .Where(group => group.GroupName == groupName)
            .SelectMany(static group => group.Sounds)
            .FirstOrDefault(row => row.Type == soundType && row.Path.EndsWith(clip.Name, StringComparison.Ordinal));
}
