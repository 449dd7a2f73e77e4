/*
 * Redraws both slots from SkillCardController's selection on enabling, after a selection change
 * and after a save game has loaded. The notification is set apart from that: on enabling by the
 * number of finished upgrades, and later by each upgrade that finishes. The tutorial hints start
 * hidden and appear when a feedback screen closes during the StartUpgradeQuest dialog.
 */
namespace Marchwyn.UI;

/// <summary>The main screen's tile with the two equipped cards.</summary>
public sealed class UIMainMenuSkills : Component
{
    public UISelectedSkillCard SelectedSkill1 { get; set; }
    public UISelectedSkillCard SelectedSkill2 { get; set; }
    public SceneObject NotificationObject { get; set; }
    public SceneObject TutorialArrowObject { get; set; }
    public SceneObject? TutorialPointerObject { get; set; }

    public void InitSelectedSkillCards(List<ActiveSkillData> cards, bool isInit)
    {
        // Both slots are set on each call. With one card selected, index 1 is out of range,
        // ElementAtOrDefault gives null, and the second slot gets a new ActiveSkillData in place
        // of its former card.
        SelectedSkill1.InitSkillCard(cards.ElementAtOrDefault(0) ?? new ActiveSkillData(), isInit);
        SelectedSkill2.InitSkillCard(cards.ElementAtOrDefault(1) ?? new ActiveSkillData(), isInit);
    }

    public void SetNotificationObject(bool isShown) => NotificationObject.SetActive(isShown);

    protected override void Enabled()
    {
        SkillCardController.OnSkillCardSelectionStateChanged += HandleOnSkillCardSelectionStateChanged;
        SaveController.OnSaveGameLoaded += ShowCards;
        SkillCardController.OnUpgradeFinished += HandleOnUpgradeFinished;
        UIFeedbackController.OnFeedbackScreenClosed += HandleOnFeedbackScreenClosed;
        ShowTutorialHints(false);
        ShowCards();
        SetNotificationObject(SkillCardController.Instance.FinishedUpgradeCount > 0);
    }

    protected override void Disabled()
    {
        SkillCardController.OnSkillCardSelectionStateChanged -= HandleOnSkillCardSelectionStateChanged;
        SaveController.OnSaveGameLoaded -= ShowCards;
        SkillCardController.OnUpgradeFinished -= HandleOnUpgradeFinished;
        UIFeedbackController.OnFeedbackScreenClosed -= HandleOnFeedbackScreenClosed;
    }

    private void ShowCards() =>
        InitSelectedSkillCards(SkillCardController.Instance.GetCurrentSelectedSkillCards(), true);

    private void ShowTutorialHints(bool isShown)
    {
        TutorialArrowObject.SetActive(isShown);
        TutorialPointerObject?.SetActive(isShown);
    }

    /// <summary>
    /// Both arguments are ignored: reading the whole selection again keeps both slots right
    /// whichever card has changed.
    /// </summary>
    private void HandleOnSkillCardSelectionStateChanged(ActiveSkillData? card, bool isAdded) => ShowCards();

    /// <summary>
    /// Only switches the notification on; it can go off at the next enabling, when the finished
    /// upgrades are counted again.
    /// </summary>
    private void HandleOnUpgradeFinished(ActiveSkillData current, ActiveSkillData upgrade) =>
        SetNotificationObject(true);

    private void HandleOnFeedbackScreenClosed()
    {
        // The pattern is also false for a null Instance, so no separate check is needed.
        if (
            TutorialController.Instance is { IsInTutorial: true, CurrentDialogIndex: TutorialDialogs.StartUpgradeQuest }
        )
            ShowTutorialHints(true);
    }
}
