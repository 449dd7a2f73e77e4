/*
 * Runs the celebration of a level-up as one routine: the star falls, Land sets off the effects and
 * the level bar, then the unlock tiles are revealed in turn and the continue button appears. The
 * tiles are created before the fall from the levels not yet celebrated, and that mark is cleared
 * right after. Closing may lead on to the hero screen and its cutscene.
 */
namespace Marchwyn.UI;

/// <summary>Celebrates a new level: its star slams down, then what it unlocks is dealt one by one.</summary>
public sealed class UIFeedbackLevelUpUnlocks : UIFeedbackPanelBase
{
    private const float DropSeconds = 0.38f;
    private const float DealSeconds = 0.3f;

    public Image Star { get; set; }
    public Text LevelText { get; set; }

    /// <summary>The light, sparks and title that appear when the star lands.</summary>
    public SceneObject Impact { get; set; }
    public Image Flash { get; set; }
    public Image ShockWave { get; set; }
    public SceneObject Unlocks { get; set; }
    public Template UnlockTemplate { get; set; }
    public SceneObject ContinueButton { get; set; }
    public NationHeroLevelBar LevelBar { get; set; }

    public void ActionOnClose()
    {
        ActionClose();
        if (!TutorialController.Instance.CanStartHeroTutorial())
            return;
        MainUIController.Instance.OpenScreen(GameScreen.Hero);
        // the first hero makes an entrance, and then his lesson begins
        CutsceneController.Instance.ShowCutscene(GameScreen.Hero);
    }

    /// <summary>
    /// Takes the same way out as the button, so going back does not skip the hero tutorial.
    /// </summary>
    public override void GoBack() => ActionOnClose();

    protected override void Enabled()
    {
        base.Enabled();
        StartRoutine(Celebrate());
    }

    /// <summary>The cards and hero skills of all levels that were reached since the last celebration.</summary>
    private static List<ActiveSkillData> FindUnlocks()
    {
        // With 5 as the first uncelebrated level and unlocks up to 7, it takes the records of
        // levels 5, 6 and 7. The sort is stable, so cards come before hero skills of the same
        // level.
        var set = SkillCardController.Instance.CardSet;
        return
        [
            .. set
                .Cards.Concat(set.HeroSkills)
                .Where(static record => record.IsSkillUnlocked() && record.UnlockLevel >= Level.FirstUncelebratedLevel)
                .OrderBy(static record => record.UnlockLevel),
        ];
    }

    private IEnumerator<Wait> Celebrate()
    {
        LevelText.Value = $"{Level.PlayerLevel}";
        // ConvertAll runs at once, so the unlocks are read before the next line resets the level
        // they depend on.
        var tiles = FindUnlocks().ConvertAll(CreateTile);
        Level.FirstUncelebratedLevel = 0;
        // Starts at four times its size and turned by 70 degrees; both tweens last 0.38 seconds,
        // so waiting for the scale also covers the turn.
        Star.Object.LocalScale = new Vector3(4);
        Star.Object.LocalAngles = new Vector3(0, 0, 70);
        Star.Object.RotateTo(Vector3.Zero, DropSeconds).Ease(Ease.InQuad);
        AudioLocator.GetAudio().PlaySound(SoundId.Swoosh);
        yield return Wait.For(Star.Object.ScaleTo(1, DropSeconds).Ease(Ease.InQuad));
        Land();
        // 0.6 seconds, as long as the shock wave takes to spread and fade.
        yield return Wait.Seconds(2 * DealSeconds);
        // Three tiles take 0.9 seconds. Without any, the button appears right after the pause.
        foreach (var tile in tiles)
        {
            tile.Reveal();
            yield return Wait.Seconds(DealSeconds);
        }
        ContinueButton.SetActive(true);
    }

    private UnlockTile CreateTile(ActiveSkillData record)
    {
        var tile = UnlockTemplate.Create<UnlockTile>(parent: Unlocks);
        tile.Init(record);
        return tile;
    }

    /// <summary>
    /// Called at the moment the star reaches its normal size, so that effects, shaking and sounds
    /// coincide with the landing.
    /// </summary>
    private void Land()
    {
        Impact.SetActive(true);
        if (LevelBar.HasReachedMaxLevel())
            LevelBar.SetFillbarToMax();
        else
            LevelBar.SetProgress(0.5f, Level.GetLevelProgress(), lvlup: true);
        Flash.FadeTo(0, 0.35f);
        ShockWave.Object.ScaleTo(5, 0.6f).Ease(Ease.OutQuint);
        ShockWave.FadeTo(0, 0.6f);
        Star.Object.PunchScale(new Vector3(0.3f, -0.25f, 0), 0.5f, vibrato: 6);
        GoWindow?.PunchPosition(new Vector3(0, -22, 0), 0.4f);
        AudioLocator.GetAudio().PlaySound(SoundId.Drums);
        AudioLocator.GetAudio().PlaySound(SoundId.ChestLevelUp);
    }
}
