namespace Marchwyn.Tutorial;

/// <summary>Blocks the hero screen in the tutorial's first steps.</summary>
public sealed class TutorialHero : Component
{
    public Image Background { get; set; }

    protected override void Enabled()
    {
        Background.IsEnabled =
            TutorialController.Instance.CurrentTutorialStep is TutorialSteps.AfterIntro or TutorialSteps.ChestTutorial;
        Background.Color = Color.Black.WithAlpha(0.01f);
    }
}
