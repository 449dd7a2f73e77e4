/*
 * SetCompleteTopBarBlocker works out the tap blocker's state and colour from the controller, and
 * runs on enabling, when a dialog closes and when the screen changes. Reaching the mission step or
 * summoning a hero hides the blocker directly instead. The objects over the hero and skill card
 * tabs are hidden once their screen is reached.
 */
namespace Marchwyn.Tutorial;

/// <summary>Blocks the top bar during the tutorial and the hero tutorial.</summary>
public sealed class UITutorialUpgradesTopBar : MenuOverlay
{
    public Image TapBlocker { get; set; }

    /// <summary>Leads to the hero screen when the hero tutorial is started elsewhere.</summary>
    public SceneObject HeroTabObjects { get; set; }
    public SceneObject SkillCardObjects { get; set; }
    public Color VisibleColor { get; set; } = Color.Hex("#323232c8");
    public Color InvisibleColor { get; set; } = Color.White.WithAlpha(0);

    public void SetCompleteTopBarBlocker()
    {
        int dialogIndex = Tutorial.CurrentDialogIndex;
        // The hero tutorial takes precedence over IsInTutorial. While it runs, the bar is free at
        // HeroesUnlocked, so that the hero screen can be reached, and blocked at every other
        // dialog.
        TapBlocker.Object.SetActive(
            Tutorial.IsPlayingHeroTutorial ? dialogIndex != TutorialDialogs.HeroesUnlocked : Tutorial.IsInTutorial
        );
        // Changes just the look: an active blocker with the invisible colour still covers the bar.
        TapBlocker.Color = dialogIndex is TutorialDialogs.SummonHero or TutorialDialogs.OpenQuests
            ? VisibleColor
            : InvisibleColor;
    }

    protected override void Enabled()
    {
        base.Enabled();
        SetCompleteTopBarBlocker();
        Hide(SkillCardObjects, HeroTabObjects);
        TutorialController.OnCurrentTutorialStepChanged += HandleOnCurrentTutorialStepChanged;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        UIHeroSkillSummonDetails.OnHeroSummoned += HandleOnHeroSummoned;
    }

    protected override void Disabled()
    {
        base.Disabled();
        TutorialController.OnCurrentTutorialStepChanged -= HandleOnCurrentTutorialStepChanged;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        UIHeroSkillSummonDetails.OnHeroSummoned -= HandleOnHeroSummoned;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        // On the hero screen itself there is nowhere to lead to, so the objects stay hidden.
        if (dialogIndex == TutorialDialogs.HeroesUnlocked)
            HeroTabObjects.SetActive(MainUIController.Instance.CurrentGameScreen != GameScreen.Hero);
        else if (dialogIndex == TutorialDialogs.UpgradeCard)
            SkillCardObjects.SetActive(false);
        // Goes by the controller's current dialog, not by the dialogIndex passed in.
        SetCompleteTopBarBlocker();
    }

    private void HandleOnCurrentTutorialStepChanged(int step)
    {
        if (step == TutorialSteps.MissionTutorial)
            TapBlocker.Object.SetActive(false);
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.Hero)
            HeroTabObjects.SetActive(false);
        else if (gameScreen == GameScreen.SkillCardMenu)
            SkillCardObjects.SetActive(false);
        // the hero tutorial may have been left
        SetCompleteTopBarBlocker();
    }

    /// <summary>
    /// Hidden directly, because the hero menu keeps IsPlayingHeroTutorial set until it is disabled,
    /// and SetCompleteTopBarBlocker would leave the bar blocked until then.
    /// </summary>
    private void HandleOnHeroSummoned(Hero.HeroIds summonedHero) => Hide(TapBlocker.Object, HeroTabObjects);
}
