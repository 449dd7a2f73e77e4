namespace Marchwyn.Brackwell.Sound;

// The player's three switches. A mute acts on the mixer only, so that a save always stores his own choices.
public sealed partial class AudioController
{
    public const string MusicVolumeParameter = "VolumeMusic";
    public const float OffVolume = -80;

    private const float MusicOnVolume = -3;
    private const float BattleOnVolume = 0;
    private const float EffectsOnVolume = -3;
    private const float UiOnVolume = -3;
    private const string SettingsKey = "SoundSettings";

    private bool musicEnabledState = true;
    private bool effectsEnabledState = true;
    private bool uiEffectsEnabledState = true;

    public bool IsMuted { get; private set; }

    public override bool MusicEnabled
    {
        get => musicEnabledState;
        set => SetMusicMuteState(musicEnabledState = value);
    }

    public override bool EffectsEnabled
    {
        get => effectsEnabledState;
        set => SetEffectMuteState(effectsEnabledState = value);
    }

    public override bool UiEffectsEnabled
    {
        get => uiEffectsEnabledState;
        set => SetUiSoundMuteState(uiEffectsEnabledState = value);
    }

    public override void SetMuteState(bool mute)
    {
        if (mute == IsMuted)
            return;
        IsMuted = mute;
        SetEffectMuteState(effectsEnabledState);
        SetUiSoundMuteState(uiEffectsEnabledState);
        SetMusicMuteState(musicEnabledState);
    }

    public override void SetMusicHighPassFreq(float herz) =>
        MainMixer.Set("MusicHighPassFreq", (herz - 10) / (22000 - 10));

    public override void SaveValues()
    {
        var settings = new JSONObject
        {
            ["PlayMusic"] = MusicEnabled,
            ["PlayEffects"] = EffectsEnabled,
            ["PlayUiEffects"] = UiEffectsEnabled,
        };
        Preferences.SetRecord(SettingsKey, settings);
    }

    public override void LoadValues()
    {
        string text = Preferences.GetText(SettingsKey);
        if (text.Length == 0)
            return;
        var settings = JSONObject.Parse(text) ?? new JSONObject();
        // switching music on starts it from the beginning
        bool playsMusic = settings.GetBool("PlayMusic", true);
        if (playsMusic != MusicEnabled)
            MusicEnabled = playsMusic;
        EffectsEnabled = settings.GetBool("PlayEffects", true);
        UiEffectsEnabled = settings.GetBool("PlayUiEffects", true);
    }

    private void SetMusicMuteState(bool play)
    {
        if (play && !IsMuted)
        {
            MusicMainAudioSource.Position = 0;
            MusicBattleAudioSource.Position = 0;
        }
        SetGroupVolume(MusicVolumeParameter, play, MusicOnVolume);
    }

    private void SetEffectMuteState(bool play) => SetGroupVolume("VolumeEffects", play, EffectsOnVolume);

    private void SetUiSoundMuteState(bool play) => SetGroupVolume("VolumeUi", play, UiOnVolume);

    private void SetGroupVolume(string parameter, bool play, float onVolume) =>
        MainMixer.Set(parameter, play && !IsMuted ? onVolume : OffVolume);
}
