namespace Marchwyn.Tutorial;

/// <summary>
/// Blocks the main screen during the chest and quest lessons, and points at the way into the first match when that
/// could not start by itself.
/// </summary>
public sealed class TutorialMainMenu : MenuOverlay
{
    public Image Background { get; set; }

    /// <summary>Points at the battle button without blocking the others: the player may have to wait for a server.</summary>
    public SceneObject ButtonMatchMaking { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        ButtonMatchMaking.SetActive(Tutorial.CurrentTutorialStep == TutorialSteps.MissionTutorial);
        Background.IsEnabled = Tutorial.CurrentTutorialStep <= TutorialSteps.QuestTutorial;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        Hide(ButtonMatchMaking);
        if (dialogIndex is ZurazUIDialog.NotificationsOffDialog or ZurazUIDialog.NotificationsOnDialog)
            Background.IsEnabled = false;
    }
}
