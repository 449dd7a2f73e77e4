/*
 * Plays the main theme in the menus and, during a match, battle or cooldown pieces on the battle
 * layer. Screen changes set isInMatch, and mission starts and finishes then ask for the next
 * piece, which comes from the sound set of the current scene. Match pieces pass through
 * ChangeMusicTheme, which remembers them, to PlayOnLayer, which talks to the audio service. Timer
 * ticks only fade the layer shortly before a phase ends; the next PlayOnLayer brings the volume
 * back.
 */
namespace Marchwyn.Brackwell.Sound;

using GameMusic = AudioController.GameMusic;

/// <summary>Lets the music follow the screens and the live missions: battle music in a mission, calm music between.</summary>
public sealed class DynamicMusicController : Component
{
    /// <summary>
    /// Kept short because it runs at the start of a piece, on a layer that a countdown may just
    /// have faded.
    /// </summary>
    private const float RestoreVolumeSeconds = 0.7f;

    /// <summary>
    /// Replayed when a caller asks to continue the current clip. The main theme bypasses it, so it
    /// still holds the last match piece while the menus are open.
    /// </summary>
    private SoundId currentMusicClipSoundId = SoundId.BattleTheme01;

    // a power star or a goat may end after the match, and must not bring its music into the menus
    private bool isInMatch;

    public static DynamicMusicController Instance { get; private set; }

    /// <summary>
    /// Searched by scene, and the first match wins. A scene without a set falls back to
    /// BattleTheme01 and BattleTheme02.
    /// </summary>
    public List<DynamicMusicSoundSet> DynamicSoundSets { get; set; } = [];

    /// <summary>The speed of cross-fades; negative means the audio service's own.</summary>
    public float BlendSpeed { get; set; } = -1;
    /// <summary>
    /// Compared with the seconds part of the countdown, so only 0 to 59 can match.
    /// </summary>
    public int FadeToBattleStartSeconds { get; set; } = 9;
    public float FadeToBattleStartDuration { get; set; } = 9;
    public float FadeToBattleTargetVolume { get; set; }
    public int FadeToCooldownStartSeconds { get; set; } = 9;
    public float FadeToCooldownStartDuration { get; set; } = 9;
    public float FadeToCooldownTargetVolume { get; set; }

    private static NetworkController.PlayScene CurrentScene => NetworkController.Instance.CurrentPlayScene;

    /// <summary>
    /// Also serves as the entry to a match: between missions it hands over to the cooldown music,
    /// so callers need not know which phase is running.
    /// </summary>
    public void SwitchToBattleMusic(bool continueCurrentAudioClip)
    {
        if (!isInMatch)
            return;
        var missions = LiveMissionController.Instance;
        // Tested before the mission state, so the tutorial has its fixed theme from the start
        // whether or not a mission runs.
        if (TutorialController.Instance.IsInTutorial)
            ChangeMusicTheme(SoundId.BattleTheme01, GameMusic.BattleTheme, 0, instant: true);
        else if (!missions.IsMissionRunning)
            SwitchToCooldownMusic(continueCurrentAudioClip: false);
        else
            ChangeMusicTheme(
                continueCurrentAudioClip ? currentMusicClipSoundId : GetNextSceneBattleSoundId(CurrentScene),
                GameMusic.BattleTheme,
                GetPlaytime(
                    missions.CurrentLiveMission.LiveMissionData.DurationInSeconds,
                    missions.GetTimeLeftInMission()
                ),
                instant: true
            );
    }

    public void SwitchToCooldownMusic(bool continueCurrentAudioClip)
    {
        // The tutorial keeps its battle theme, so a mission that finishes there changes nothing.
        if (!isInMatch || TutorialController.Instance.IsInTutorial)
            return;
        // Cooldown pieces use the battle layer too, which is why the countdown fades can address
        // that one layer in both phases.
        ChangeMusicTheme(
            continueCurrentAudioClip ? currentMusicClipSoundId : GetNextSceneCooldownSoundId(CurrentScene),
            GameMusic.BattleTheme,
            GetPlaytime(
                Balancing.Instance.LiveMissionDelayBetweenMissions,
                LiveMissionController.Instance.GetTimeTillNextLiveMission()
            ),
            instant: false
        );
    }

    /// <summary>
    /// Unlike the two Switch methods, this doesn't look at isInMatch, so a caller outside a match
    /// will be heard.
    /// </summary>
    public void ChangeMusicTheme(SoundId soundId, GameMusic musicType, float playtime, bool instant)
    {
        currentMusicClipSoundId = soundId;
        PlayOnLayer(soundId, musicType, playtime, instant);
    }

    /// <summary>
    /// Each call moves the set's playlist on, so calling it just to look would skip a piece.
    /// </summary>
    public SoundId GetNextSceneBattleSoundId(NetworkController.PlayScene scene) =>
        GetDynamicSoundSetForScene(scene)?.GetNextRandomBattleMusicSoundId() ?? SoundId.BattleTheme01;

    public SoundId GetNextSceneCooldownSoundId(NetworkController.PlayScene scene) =>
        GetDynamicSoundSetForScene(scene)?.GetNextRandomCoolDownMusicSoundId() ?? SoundId.BattleTheme02;

    public DynamicMusicSoundSet? GetDynamicSoundSetForScene(NetworkController.PlayScene scene) =>
        DynamicSoundSets.Find(set => set.Scene == scene);

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinshed;
        LiveMissionController.OnLiveMissionTimerTicked += HandleOnLiveMissionTimerTicked;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        GameController.OnCancelGame += HandleOnCancelGame;
    }

    /// <summary>
    /// Must mirror Enabled line by line: a handler left on these static events would keep reacting
    /// after the component is disabled.
    /// </summary>
    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinshed;
        LiveMissionController.OnLiveMissionTimerTicked -= HandleOnLiveMissionTimerTicked;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        GameController.OnCancelGame -= HandleOnCancelGame;
    }

    /// <summary>
    /// A piece is as far along as its mission or pause. If that has just begun, the piece plays from its first beat.
    /// </summary>
    private static float GetPlaytime(float totalSeconds, TimeSpan remaining)
    {
        // With 120 seconds in all and 90 left, the piece starts at 30. With 119 left, 1 second has
        // passed, which is below 1.2 and gives 0. An overrun countdown counts as 0 left, so the
        // result never exceeds the total.
        float elapsed = totalSeconds - Math.Max(0, (float)remaining.TotalSeconds);
        return elapsed < 1.2f ? 0 : elapsed;
    }

    private void PlayOnLayer(SoundId soundId, GameMusic musicType, float playtime, bool instant)
    {
        var audio = AudioLocator.GetAudio();

        // first, because it rewinds the layer
        audio.SetGameMusic(musicType);
        // The cross-fade takes no music type, so the layer is named only by the SetGameMusic call
        // above.
        if (instant)
            audio.SwitchMusicClipAndPlay(soundId, musicType, playtime);
        else
            audio.SmoothlySwitchMusicAudioClipOnSource(soundId, BlendSpeed, playtime);

        // the piece may have been playing already, faded out by the last match or countdown
        var rows = audio.GetSoundEffectGroupList()?.SelectMany(static group => group.Sounds);
        // Without a sound table, as with the null controller, or without a row for the piece, the
        // volume is left as it is.
        if (rows?.FirstOrDefault(row => row.Id == soundId) is { } piece)
            audio.BlendMusicAudioSourceVolume(musicType, piece.VolumeScale, RestoreVolumeSeconds);
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission) =>
        SwitchToBattleMusic(continueCurrentAudioClip: false);

    private void HandleOnLiveMissionFinshed(string winnerName, int winnerId) =>
        SwitchToCooldownMusic(continueCurrentAudioClip: false);

    /// <summary>
    /// Only closes the gate for late mission events; the music itself changes when the main screen
    /// opens.
    /// </summary>
    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime) => isInMatch = false;

    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown)
    {
        // The flag names the phase that is running, so a tick in the cooldown prepares the fade
        // towards battle, and the other way round.
        var (startSeconds, volume, duration) = cooldown
            ? (FadeToBattleStartSeconds, FadeToBattleTargetVolume, FadeToBattleStartDuration)
            : (FadeToCooldownStartSeconds, FadeToCooldownTargetVolume, FadeToCooldownStartDuration);
        // Seconds is only the part below a minute, so without the test of Minutes a start of 9
        // would also fire at 1:09.
        if (isInMatch && timeSpan.Minutes == 0 && timeSpan.Seconds == startSeconds)
            AudioLocator.GetAudio().BlendMusicAudioSourceVolume(GameMusic.BattleTheme, volume, duration);
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.Battle)
        {
            // Must come before the switch, which returns at once while this is false.
            isInMatch = true;
            SwitchToBattleMusic(continueCurrentAudioClip: false);
        }
        else if (gameScreen == GameScreen.MainScreen)
        {
            // Screens other than these two leave both the flag and the music alone.
            isInMatch = false;
            PlayOnLayer(SoundId.MainTheme, GameMusic.MainTheme, 0, instant: true);
        }
    }
}
