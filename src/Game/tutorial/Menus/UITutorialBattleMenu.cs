/*
 * Closed dialogs decide what is shown here: the tap blocker, the chest pointer or the quest card
 * pointer. Enabled starts with these hidden and listens only during the tutorial. The blocker then
 * stays up until the skill overview opens as a feedback screen.
 */
namespace Marchwyn.Tutorial;

/// <summary>Points at the tutorial's chest, and then at the quest card that follows it.</summary>
public sealed class UITutorialBattleMenu : MenuOverlay
{
    public SceneObject TapBlockerObjects { get; set; }
    public SceneObject PointerToOpenChest { get; set; }

    /// <summary>Covers the main screen with the quest card.</summary>
    public SceneObject QuestCardStage { get; set; }
    public SceneObject PointerToQuestCard { get; set; }

    protected override void Enabled()
    {
        Hide(TapBlockerObjects, PointerToOpenChest, PointerToQuestCard);
        QuestCardStage.SetActive(Tutorial.CurrentTutorialStep == TutorialSteps.SkillCardTutorial);
        // The quest card stage is already set by now, so it is also switched off outside the
        // tutorial.
        if (!Tutorial.IsInTutorial)
            return;
        base.Enabled();
        UIFeedbackController.OnFeedbackScreenOpened += HandleOnFeedbackScreenOpened;
    }

    protected override void Disabled()
    {
        // Removing a handler that was not added does nothing, so this also holds after the early
        // return in Enabled.
        base.Disabled();
        UIFeedbackController.OnFeedbackScreenOpened -= HandleOnFeedbackScreenOpened;
    }

    protected override void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        // OpenChest gets blocker and pointer, TurnQuestCard just the blocker, and OpenQuests just
        // the pointer.
        if (dialogIndex is TutorialDialogs.OpenChest or TutorialDialogs.TurnQuestCard)
            TapBlockerObjects.SetActive(true);
        if (dialogIndex == TutorialDialogs.OpenChest)
            PointerToOpenChest.SetActive(true);
        else if (dialogIndex == TutorialDialogs.OpenQuests)
            PointerToQuestCard.SetActive(true);
    }

    private void HandleOnFeedbackScreenOpened()
    {
        if (UIFeedbackController.Instance.CurrentFeedbackScreen == FeedbackScreen.SkillOverview)
            TapBlockerObjects.SetActive(false);
    }
}
