/*
 * The tabs are collected by screen on enabling, then locked or freed as screens, tutorial steps
 * and dialogs change. A screen change sets the lock anew from Tutorial.IsInTutorial, and on the
 * main screen in the skill card step it leaves one tab free with the pointer on it. In the hero
 * tutorial, closing HeroesExplained locks the tabs and summoning a hero frees them.
 */
namespace Marchwyn.Tutorial;

/// <summary>Locks the bottom bar's tabs during the tutorial and the hero tutorial.</summary>
public sealed class UITutorialMainBar : MenuOverlay
{
    private static readonly Vector3 PointerOffset = new(60, -60, 0);

    private readonly Dictionary<GameScreen, Button> toggles = [];

    public SceneObject Pointer { get; set; }

    public void ToggleButtons(bool isInteractable)
    {
        foreach (var toggle in toggles.Values)
            toggle.IsInteractable = isInteractable;
    }

    /// <summary>
    /// Throws if no tab was collected for the screen, so it must run after Enabled has filled
    /// toggles.
    /// </summary>
    public void OnlyUnlockButton(GameScreen gameScreen)
    {
        ToggleButtons(false);
        toggles[gameScreen].IsInteractable = true;
        Pointer.SetActive(true);
        Attach(toggles[gameScreen].Object);
        // Set after Attach, because the offset is relative to the tab that is now the parent.
        Pointer.LocalPosition = PointerOffset;
    }

    public void HidePointer()
    {
        Pointer.SetActive(false);
        // Takes the pointer back from the tab it was attached to.
        Attach(Object);
    }

    protected override void Enabled()
    {
        base.Enabled();
        // Add throws on a key that is already present, so the entries of the last visit have to go
        // first.
        toggles.Clear();
        foreach (var tab in Object.Parent?.GetAllInChildren<UIMainBarButton>(includeInactive: true) ?? [])
            toggles.Add(tab.GetGameScreen(), tab.Object.GetRequired<Button>());
        Pointer.SetActive(false);
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        TutorialController.OnCurrentTutorialStepChanged += HandleOnCurrentTutorialStepChanged;
        UIHeroSkillSummonDetails.OnHeroSummoned += HandleOnHeroSummoned;
    }

    protected override void Disabled()
    {
        base.Disabled();
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        TutorialController.OnCurrentTutorialStepChanged -= HandleOnCurrentTutorialStepChanged;
        UIHeroSkillSummonDetails.OnHeroSummoned -= HandleOnHeroSummoned;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.HeroesExplained)
            ToggleButtons(false);
    }

    private void Attach(SceneObject parent)
    {
        Pointer.SetParent(parent, keepWorldPose: false);
        // Keeps the pointer at the scale of its new parent, whatever it had before.
        Pointer.LocalScale = Vector3.One;
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        HidePointer();
        // Locks or frees all tabs first; the skill card case below then makes its one exception.
        ToggleButtons(!Tutorial.IsInTutorial);
        if (gameScreen == GameScreen.MainScreen && Tutorial.CurrentTutorialStep == TutorialSteps.SkillCardTutorial)
            OnlyUnlockButton(GameScreen.SkillCardMenu);
    }

    // the quest lesson begins without a screen change
    private void HandleOnCurrentTutorialStepChanged(int step)
    {
        // Runs the screen handler again for the current screen, which hides the pointer and renews
        // the lock for the new step.
        if (step == TutorialSteps.QuestTutorial)
            HandleOnGameScreenChanged(MainUIController.Instance.CurrentGameScreen);
    }

    private void HandleOnHeroSummoned(Hero.HeroIds summonedHero) => ToggleButtons(true);
}
