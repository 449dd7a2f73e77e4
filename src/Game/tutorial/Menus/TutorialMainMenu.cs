namespace Marchwyn.Tutorial;

/// <summary>Blocks the main screen during the chest and quest lessons.</summary>
public sealed class TutorialMainMenu : MenuOverlay
{
    public Image Background { get; set; }

    // highlights that no lesson shows at present
    public SceneObject ButtonMatchMaking { get; set; }
    public SceneObject ButtonForge { get; set; }
    public SceneObject ButtonHero { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        Hide(ButtonMatchMaking, ButtonForge, ButtonHero);
        Background.IsEnabled = Tutorial.CurrentTutorialStep <= TutorialSteps.QuestTutorial;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        Hide(ButtonMatchMaking, ButtonForge, ButtonHero);
        if (dialogIndex is ZurazUIDialog.NotificationsOffDialog or ZurazUIDialog.NotificationsOnDialog)
            Background.IsEnabled = false;
    }
}
