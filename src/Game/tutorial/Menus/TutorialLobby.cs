namespace Marchwyn.Tutorial;

/// <summary>Blocks the ways into a match after the chest lesson, and points at the first battle.</summary>
public sealed class TutorialLobby : MenuOverlay
{
    public Image Background { get; set; }
    public SceneObject TutorialContent { get; set; }
    public Button CloseButton { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        TutorialContent.SetActive(false);
        Background.IsEnabled = Tutorial.CurrentTutorialStep == TutorialSteps.SkillCardTutorial;
        CloseButton.IsInteractable = !Background.IsEnabled;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        TutorialContent.SetActive(dialogIndex == TutorialDialogs.FirstBattle);
        if (dialogIndex == TutorialDialogs.FirstBattle)
            CloseButton.IsInteractable = false;
    }
}
