namespace Marchwyn.Brackwell.Sound;

using PanelAnimationState = UIInGameTopBarPanelHandler.PanelAnimationState;

// The match's start, missions and end, and the skills that bring their own music.
public sealed partial class AudioEventHandler
{
    private bool aPlayerIsCloseToVictory;

    public void StartTerrorGoatMusic() =>
        AudioSystem.SmoothlySwitchMusicAudioClipOnSource(SoundId.HeroTerrorGoatMusic, -1, 0);

    private void EndTerrorGoatMusic()
    {
        CancelCalls(nameof(StartTerrorGoatMusic));
        DynamicMusicController.Instance.SwitchToBattleMusic(continueCurrentAudioClip: true);
    }

    private (Type Owner, Delegate Handler)[] MatchFlowEvents =>
        [
            (typeof(LogoAnimationCanvas), HandleOnMatchCountdownStarted),
            (typeof(LogoAnimationCanvas), HandleOnMatchCountdownEnded),
            (typeof(LeaderboardController), HandleOnLeaderboardChanged),
            (typeof(GameController), HandleOnCancelGame),
            (typeof(LiveMissionController), HandleOnLiveMissionStarted),
            (typeof(LiveMissionController), HandleOnLiveMissionFinished),
            (typeof(LiveMissionController), HandleOnLiveMissionTimerTicked),
            (typeof(UILiveMissionAnnouncer), HandleOnFlyingAnimationStart),
            (typeof(UIInGameTopBarPanelHandler), HandleOnInGameTopBarStateChanged),
            (typeof(SwarmController), HandleOnPowerStarSwarm),
            (typeof(TerrorGoat), HandleOnTerrorGoatStateChanged),
            (typeof(TerrorGoatBomb), HandleOnTerrorGoatBombExplosionStarted),
            (typeof(ActiveHeroSkillPoisonCloud), HandleOnHeroVoodooPoisonCloudDropped),
        ];

    private void HandleOnMatchCountdownStarted()
    {
        if (IsInTutorial)
            return;
        AudioSystem.BlendMusicAudioSourceVolume(AudioController.GameMusic.MainTheme, 0, 1);

        // drums bridge the silence until the island's music begins
        Play(SoundId.BattleCountdown);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn) => Play(SoundId.BattleStart);

    private void HandleOnLeaderboardChanged(OrderedDictionary<RoomPlayer, PlayerScore> leaderboard)
    {
        if (GameState.Instance.CurrentPlayMode == GameState.PlayMode.Endless || aPlayerIsCloseToVictory)
            return;
        foreach (var (_, playerScore) in leaderboard)
            aPlayerIsCloseToVictory |= playerScore.Score >= 0.5f * Balancing.Instance.PointsNeededToWinRound;
        if (aPlayerIsCloseToVictory)
            AudioSystem.SmoothlySwitchMusicAudioClipOnSource(SoundId.BattleTheme02, -1, 0);
    }

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime)
    {
        CancelCalls(nameof(StartTerrorGoatMusic));
        AudioSystem.BlendMusicAudioSourceVolume(AudioController.GameMusic.BattleTheme, 0, 1);
        AudioSystem.BlendMusicAudioSourceVolume(AudioController.GameMusic.MainTheme, 1, 0);
        AudioSystem.SwitchMusicClipAndPlay(SoundId.MainMenuMusic, AudioController.GameMusic.MainTheme, 0);
        AudioSystem.SetGameMusic(AudioController.GameMusic.MainTheme);
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission) => Play(SoundId.VikingHornHit);

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) => Play(SoundId.VikingHornHit);

    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown)
    {
        if (timeSpan is { Minutes: 0, Seconds: 10 })
            Play(SoundId.Countdown);
        else if (timeSpan is { Minutes: 0, Seconds: 0 })
            AudioSystem.PlayDelayedSound(SoundId.CheeringCrowd, 1, 2);
    }

    private void HandleOnFlyingAnimationStart() => Play(SoundId.EnergyGain);

    private void HandleOnInGameTopBarStateChanged(PanelAnimationState state)
    {
        if (
            state
            is PanelAnimationState.NormalMoveIn
                or PanelAnimationState.AnnouncerMoveIn
                or PanelAnimationState.NormalMoveOut
                or PanelAnimationState.AnnouncerMoveOut
        )
            Play(SoundId.Swoosh);
    }

    private void HandleOnPowerStarSwarm(SwarmController swarm, bool isPowerStarActivated)
    {
        if (!swarm.ParentGroup.Exists() || !IsOwn(swarm.ParentGroup.GetGroupID()))
            return;
        if (isPowerStarActivated)
            AudioSystem.SmoothlySwitchMusicAudioClipOnSource(SoundId.PowerStar, -1, 0);
        else if (
            !swarm
                .ParentGroup.GetSwarms()
                .Any(static other => other.CurrentSubSwarmState == SwarmController.SubSwarmState.PowerStar)
        )
            DynamicMusicController.Instance.SwitchToBattleMusic(continueCurrentAudioClip: true);
    }

    private void HandleOnTerrorGoatStateChanged(TerrorGoat terrorGoat, int groupId, bool isActive)
    {
        if (!IsOwn(groupId))
            return;
        if (!isActive)
        {
            EndTerrorGoatMusic();
            return;
        }
        PlayOneOf(SoundId.HeroTerrorGoatActivated1, SoundId.HeroTerrorGoatActivated2);
        CallLater(nameof(StartTerrorGoatMusic), 1);
    }

    private void HandleOnTerrorGoatBombExplosionStarted(int ownerId, Vector3 explosionPosition)
    {
        if (IsOwn(ownerId) || Helpers.EventOnScreen(explosionPosition))
            Play(SoundId.BombXplosion);
        if (IsOwn(ownerId))
            EndTerrorGoatMusic();
    }

    private void HandleOnHeroVoodooPoisonCloudDropped(int groupId)
    {
        if (IsOwn(groupId))
        {
            Play(SoundId.HeroVoodooMusic);
            PlayOneOf(SoundId.HeroVoodooSpell1, SoundId.HeroVoodooSpell2, SoundId.HeroVoodooSpell3);
        }
    }
}
