namespace Marchwyn.Tutorial;

/// <summary>Blocks the hero screen in the tutorial's first steps.</summary>
public sealed class TutorialHero : MenuOverlay
{
    public Image Background { get; set; }

    // highlights that no lesson shows at present
    public SceneObject ButtonUse { get; set; }
    public SceneObject ButtonClose { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        Hide(ButtonUse, ButtonClose);
        Background.IsEnabled = Tutorial.CurrentTutorialStep is TutorialSteps.AfterIntro or TutorialSteps.ChestTutorial;
        Background.Color = Color.Black.WithAlpha(0.01f);
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex) => Hide(ButtonUse, ButtonClose);
}
