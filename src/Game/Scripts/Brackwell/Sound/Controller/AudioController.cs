namespace Marchwyn.Brackwell.Sound;

using Marchwyn.Engine.Audio;

/// <summary>The audio service: the sound table, and one-shots played from it.</summary>
public sealed partial class AudioController : Audio
{
    private readonly Dictionary<SoundId, SoundEffect> soundEffectDict = [];

    public SoundSource MusicMainAudioSource { get; set; }
    public SoundSource MusicBattleAudioSource { get; set; }
    public SoundSource SoundEffectAudioSource { get; set; }
    public SoundSource UiEffectAudioSource { get; set; }
    public MixerGroup MusicAudioGroup { get; set; }
    public MixerGroup EffectAudioGroup { get; set; }
    public MixerGroup UiAudioGroup { get; set; }
    public List<SoundEffectGroup> SoundEffectGroups { get; set; }
    public float MinTimeBetweenIdenticalSounds { get; set; } = 0.1f;

    private Mixer MainMixer => World.Current.Mixer;

    public override List<SoundEffectGroup> GetSoundEffectGroupList() => SoundEffectGroups;

    public override Mixer GetAudioMixer() => MainMixer;

    public override MixerGroup GetMusicAudioGroup() => MusicAudioGroup;

    public override MixerGroup GetEffectAudioGroup() => EffectAudioGroup;

    public override MixerGroup GetUiAudioGroup() => UiAudioGroup;

    public override void PlaySound(SoundId soundId, float overrideVolumeScale = -1)
    {
        if (FindPlayableRow(soundId) is not { } row)
            return;
        if (row.PlayProbability >= 1 || Helpers.RollTwoFaceDiceWithChance(row.PlayProbability))
            PlaySoundEffect(row, overrideVolumeScale);
    }

    public override void PlayDelayedSound(SoundId soundId, float delay, float overrideVolumeScale = -1) =>
        StartRoutine(DelayedSoundPlay(soundId, delay, overrideVolumeScale));

    protected override void Created()
    {
        AudioLocator.Provide(this);
        // the theme starts long before the save is loaded
        LoadValues();
        SetInitialMusicVolume(MusicMainAudioSource, SoundEffect.SoundType.MainMusic);
        SetInitialMusicVolume(MusicBattleAudioSource, SoundEffect.SoundType.BattleMusic);
        FillSoundEffectDict();
    }

    protected override void Started()
    {
        if (DoPreCacheAudioClips)
            PreCacheAudioClips();
    }

    private void FillSoundEffectDict()
    {
        foreach (var row in SoundEffectGroups.SelectMany(static group => group.Sounds))
            if (!soundEffectDict.TryAdd(row.Id, row))
                DebugController.LogWarning(
                    "Unable to add duplicated Key to SoundEffectDict!\n"
                        + $"Existing:\n{soundEffectDict[row.Id].GetDetails()}\nToAdd:\n{row.GetDetails()}"
                );
    }

    private SoundEffect? GetSoundEffectFromDict(SoundId soundId)
    {
        if (!soundEffectDict.TryGetValue(soundId, out var row))
            DebugController.LogWarning($"SoundEffectDict does not contain the requested SoundId '{soundId}'!");
        return row;
    }

    private SoundEffect? FindPlayableRow(SoundId soundId)
    {
        var row = GetSoundEffectFromDict(soundId);
        if (row == null)
            DebugController.LogWarning($"Unable to play sound with SoundId '{soundId}', not found!");
        return row;
    }

    private IEnumerator<Wait> DelayedSoundPlay(SoundId soundId, float delay, float overrideVolumeScale)
    {
        yield return Wait.Seconds(delay);
        PlaySound(soundId, overrideVolumeScale);
    }

    private void PlaySoundEffect(SoundEffect row, float overrideVolumeScale)
    {
        if (overrideVolumeScale <= -1)
            overrideVolumeScale = Math.Abs(row.VolumeScale);
        if (!row.MinReplayTimePassed(MinTimeBetweenIdenticalSounds) || GetAudioClip(row.Id) is not { } clip)
            return;

        var source = row.Id is SoundId.Countdown or SoundId.BattleCountdown
            ? CreateCountdownSource(row, clip.Seconds)
            : GetAudioSource(row.Type);
        if (source == null)
            return;
        source.PlayOnce(clip, overrideVolumeScale > 0 ? overrideVolumeScale : 1);
        row.LastPlayTime = Time.Now;
    }

    // a countdown has a source of its own, so that it can be cut off alone
    private SoundSource CreateCountdownSource(SoundEffect row, float seconds)
    {
        var owner = new SceneObject($"AudioSource_{row.UniqueName}_AutoDestroy", Object);
        var source = owner.Add<SoundSource>();
        source.Group = GetAudioMixerGroupBySoundType(row.Type);
        owner.Add<SoundCountdownDestructor>();
        owner.Destroy(seconds);
        return source;
    }

    private SoundSource? GetAudioSource(SoundEffect.SoundType type) =>
        type switch
        {
            SoundEffect.SoundType.Effect => SoundEffectAudioSource,
            SoundEffect.SoundType.Ui => UiEffectAudioSource,
            SoundEffect.SoundType.MainMusic => MusicMainAudioSource,
            SoundEffect.SoundType.BattleMusic => MusicBattleAudioSource,
            _ => null,
        };

    private MixerGroup GetAudioMixerGroupBySoundType(SoundEffect.SoundType type) =>
        type switch
        {
            SoundEffect.SoundType.Ui => UiAudioGroup,
            SoundEffect.SoundType.MainMusic or SoundEffect.SoundType.BattleMusic => MusicAudioGroup,
            _ => EffectAudioGroup,
        };

    private Sound? LoadAudioClipFromResources(string path) => World.Current.Sounds.Find(path);
}
