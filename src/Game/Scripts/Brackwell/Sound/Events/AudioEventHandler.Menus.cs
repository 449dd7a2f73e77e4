namespace Marchwyn.Brackwell.Sound;

// Screens, popups, cards, heroes, leagues, quests and chests.
public sealed partial class AudioEventHandler
{
    /// <summary>Ends a cut scene's silence: the player's own switch counts again.</summary>
    public void EnableMusic() => AudioSystem.MusicEnabled = AudioSystem.MusicEnabled;

    private void PauseMusic()
    {
        AudioSystem.GetAudioMixer()?.Set(AudioController.MusicVolumeParameter, AudioController.OffVolume);
        CallLater(nameof(EnableMusic), 3);
    }

    private void SubscribeToMenus()
    {
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
        UIObjectMoveInOutTween.OnMoveInGlobalAndFriendsCompleted += HandleOnMoveInGlobalAndFriendsCompleted;
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        UISkillCardMenu.OnSkillCardFlyingAnimationStarted += HandleOnSkillCardFlyingAnimationStarted;
        UIPotionSkillCard.OnPotionCardSelected += HandleOnPotionCardSelected;
        UISkillCard.OnGambleWon += HandleOnGambleWon;
        UIHeroSkillCard.OnHeroCardSelected += HandleOnHeroCardSelected;
        Level.OnProgressChanged += HandleOnProgressChanged;
        ChestSlot.OnChestTimerStarted += HandleOnChestTimerStarted;
    }

    private void UnsubscribeFromMenus()
    {
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        UIFeedbackController.OnFeedbackScreenOpened -= HandleOnFeedbackScreenOpened;
        UIObjectMoveInOutTween.OnMoveInGlobalAndFriendsCompleted -= HandleOnMoveInGlobalAndFriendsCompleted;
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        UISkillCardMenu.OnSkillCardFlyingAnimationStarted -= HandleOnSkillCardFlyingAnimationStarted;
        UIPotionSkillCard.OnPotionCardSelected -= HandleOnPotionCardSelected;
        UISkillCard.OnGambleWon -= HandleOnGambleWon;
        UIHeroSkillCard.OnHeroCardSelected -= HandleOnHeroCardSelected;
        Level.OnProgressChanged -= HandleOnProgressChanged;
        ChestSlot.OnChestTimerStarted -= HandleOnChestTimerStarted;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.Battle)
            aPlayerIsCloseToVictory = false;
        PlayIf(
            gameScreen
                is not (
                    GameScreen.Loading
                    or GameScreen.Waiting
                    or GameScreen.MatchResult
                    or GameScreen.MatchResultLiveMission
                    or GameScreen.OpenChest
                ),
            SoundId.Tap01
        );
    }

    private void HandleOnFeedbackScreenOpened() =>
        PlayIf(
            UIFeedbackController.Instance.CurrentFeedbackScreen
                is not (FeedbackScreen.MatchResultReward or FeedbackScreen.SkillMatchResultProgress),
            SoundId.PanelAppear
        );

    private void HandleOnMoveInGlobalAndFriendsCompleted()
    {
        Play(SoundId.HitSkull);
        Play(SoundId.HitSound4);
    }

    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? card, bool isAdded)
    {
        if (MainUIController.Instance.CurrentGameScreen == GameScreen.SkillCardMenu)
            Play(isAdded ? SoundId.EquipSkill : SoundId.ButtonDisabled);
    }

    private void HandleOnSkillCardFlyingAnimationStarted()
    {
        Play(SoundId.Swoosh);
        AudioSystem.PlayDelayedSound(SoundId.Drums, 0.7f);
    }

    private void HandleOnPotionCardSelected(Buff selectedBuff) => Play(SoundId.Button);

    private void HandleOnGambleWon() => AudioSystem.PlayDelayedSound(SoundId.SkillGambleSpinWon, 0.2f);

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        if (HeroSounds.GetHeroSoundSet(selectedHero) is not { } lines)
            return;
        Play(lines.Selected);
        Play(SoundId.Button);
    }

    private void HandleOnProgressChanged(float progress, int levelUps) => PlayIf(levelUps > 0, SoundId.ObjectiveWon);

    private void HandleOnChestTimerStarted() => Play(SoundId.ChestLevelUp);
}
