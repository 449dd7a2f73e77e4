/*
 * SetBlocker turns a dialog index into the state of three blocker objects. It runs with the
 * controller's current index on enabling, and with the closed dialog's index afterwards. When a
 * feedback screen closes, the league blocker is set again if its dialog is still the current one.
 */
namespace Marchwyn.Tutorial;

/// <summary>Leaves free only the main screen's tile that the last dialog has asked for.</summary>
public sealed class UITutorialMainMenu : MenuOverlay
{
    public SceneObject QuestButtonBlockerObject { get; set; }
    public SceneObject SkillUpgradeBlockerObject { get; set; }
    public SceneObject LeagueBlockerObject { get; set; }

    /// <summary>
    /// Sets all three objects on every call, so a new index also clears the blocker of the previous
    /// one, and an index that matches none hides them all.
    /// </summary>
    public void SetBlocker(int currentTutorialDialogIndex)
    {
        LeagueBlockerObject.SetActive(currentTutorialDialogIndex == TutorialDialogs.OpenLeague);
        SkillUpgradeBlockerObject.SetActive(currentTutorialDialogIndex == TutorialDialogs.StartUpgradeQuest);
        // the quest card, which is on this screen too, has to be pressed first
        QuestButtonBlockerObject.SetActive(
            currentTutorialDialogIndex == TutorialDialogs.OpenQuests
                && Tutorial.CurrentTutorialStep != TutorialSteps.SkillCardTutorial
        );
    }

    protected override void Enabled()
    {
        Hide(QuestButtonBlockerObject, SkillUpgradeBlockerObject, LeagueBlockerObject);
        // Subscribed ahead of the return, so the league blocker can still appear if its dialog
        // becomes current after this screen was enabled.
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
        if (!Tutorial.IsInTutorial && !Tutorial.IsLeagueTutorialActive())
            return;
        base.Enabled();
        SetBlocker(Tutorial.CurrentDialogIndex);
    }

    protected override void Disabled()
    {
        base.Disabled();
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex) => SetBlocker(dialogIndex);

    private void HandleOnFeedbackScreenClosed()
    {
        if (Tutorial.CurrentDialogIndex == TutorialDialogs.OpenLeague)
            SetBlocker(TutorialDialogs.OpenLeague);
    }
}
