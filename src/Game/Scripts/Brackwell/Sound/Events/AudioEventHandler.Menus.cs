namespace Marchwyn.Brackwell.Sound;

// Screens, popups, cards, heroes, leagues, quests and chests.
public sealed partial class AudioEventHandler
{
    /// <summary>Ends a cut scene's silence, unless the player has switched the music off.</summary>
    public void EnableMusic()
    {
        // switching it on also turns the mixer's volume up again
        if (AudioSystem.MusicEnabled)
            AudioSystem.MusicEnabled = true;
    }

    private void PauseMusic()
    {
        AudioSystem.GetAudioMixer()?.Set(AudioController.MusicVolumeParameter, AudioController.OffVolume);
        CallLater(nameof(EnableMusic), 3);
    }

    private (Type Owner, Delegate Handler)[] MenuEvents =>
        [
            (typeof(Control), HandleAnyClicked),
            (typeof(MainUIController), HandleOnGameScreenChanged),
            (typeof(UITabButton), HandleOnTabButtonClicked),
            (typeof(UIFeedbackController), HandleOnFeedbackScreenOpened),
            (typeof(UIObjectMoveInOutTween), HandleOnMoveInGlobalAndFriendsCompleted),
            (typeof(UIButtonIndicator), HandleOnButtonIndicatorIncreased),
            (typeof(SkillCardController), HandleOnSkillCardSelectionStateChanged),
            (typeof(UISkillCardMenu), HandleOnSkillCardFlyingAnimationStarted),
            (typeof(UISkillCard), HandleOnGambleWon),
            (typeof(UIPotionSkillCard), HandleOnPotionCardSelected),
            (typeof(UIHeroSkillCard), HandleOnHeroCardSelected),
            (typeof(UIHeroSkillSummonDetails), HandleOnHeroSkillStarSelected),
            (typeof(UIHeroSkillSummonDetails), HandleOnHeroSummoned),
            (typeof(UIRoadMapZoom), HandleOnUiRoadMapZoomStarted),
            (typeof(UICutSceneArena), HandleOnLeagueStarted),
            (typeof(UICutSceneArena), HandleOnLeagueWon),
            (typeof(UICutSceneArena), HandleOnLeagueFailed),
            (typeof(UIQuestEntry), HandleOnQuestStartReceiveReward),
            (typeof(Level), HandleOnProgressChanged),
            (typeof(UIOpenChest), HandleOnChestTap),
            (typeof(ChestSlot), HandleOnChestTimerStarted),
            (typeof(UIChestSlot), HandleOnChestSkipped),
        ];

    private void HandleAnyClicked(Control control)
    {
        if (!control.IsUsable)
            Play(SoundId.ButtonDisabled);
        else if (control.Get<ButtonSound>() is { IsRunning: true } own)
            own.Play();
        else
            Play(SoundId.Button);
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

    private void HandleOnTabButtonClicked() => Play(SoundId.Tap01);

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

    private void HandleOnButtonIndicatorIncreased() => Play(SoundId.EquipSkill);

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

    private void HandleOnGambleWon() => AudioSystem.PlayDelayedSound(SoundId.SkillGambleSpinWon, 0.2f);

    private void HandleOnPotionCardSelected(Buff selectedBuff) => Play(SoundId.Button);

    private void HandleOnHeroCardSelected(Hero.HeroIds selectedHero)
    {
        if (HeroSounds.GetHeroSoundSet(selectedHero) is not { } lines)
            return;
        Play(lines.Selected);
        Play(SoundId.Button);
    }

    private void HandleOnHeroSkillStarSelected(Hero.HeroIds selectedHero, int star) => Play(SoundId.Tap01);

    private void HandleOnHeroSummoned(Hero.HeroIds summonedHero)
    {
        if (HeroSounds.GetHeroSoundSet(summonedHero) is { } lines)
            AudioSystem.PlayDelayedSound(lines.Equipt, summonedHero == Hero.HeroIds.Vikings_Voodoo ? 0.8f : 0.4f);
    }

    private void HandleOnUiRoadMapZoomStarted() => Play(SoundId.HexZoomIn);

    private void HandleOnLeagueStarted()
    {
        PauseMusic();
        AudioSystem.PlayDelayedSound(SoundId.UpgradeFinished, 0.2f, 1);
    }

    private void HandleOnLeagueWon()
    {
        PauseMusic();
        AudioSystem.PlayDelayedSound(SoundId.XPReward, 0.2f, 1);
        AudioSystem.PlayDelayedSound(SoundId.CheeringCrowd, 0.5f, 1);
    }

    private void HandleOnLeagueFailed()
    {
        PauseMusic();
        AudioSystem.PlayDelayedSound(SoundId.VikingLoss03, 2.5f, 1);
        AudioSystem.PlayDelayedSound(SoundId.LeagueFail, 0.2f, 1);
    }

    private void HandleOnQuestStartReceiveReward(Quest currentQuest, Vector3 rewardPosition)
    {
        AudioSystem.PlayDelayedSound(SoundId.HeXZoomOut, 0.5f);
        AudioSystem.PlayDelayedSound(SoundId.EquipSkill, 0.9f);
    }

    private void HandleOnProgressChanged(float progress, int levelUps) => PlayIf(levelUps > 0, SoundId.ObjectiveWon);

    private void HandleOnChestTap()
    {
        AudioSystem.PlayDelayedSound(SoundId.ChestCardReveal, 1.3f);
        AudioSystem.PlayDelayedSound(SoundId.CardFlip, 0.9f);
        AudioSystem.PlayDelayedSound(SoundId.HeXZoomOut, 0);
        PlayOneOf(SoundId.ChestRattle1, SoundId.ChestRattle2, SoundId.ChestRattle3);
    }

    private void HandleOnChestTimerStarted() => Play(SoundId.ChestLevelUp);

    private void HandleOnChestSkipped() => Play(SoundId.SkillGambleSpinWon);
}
