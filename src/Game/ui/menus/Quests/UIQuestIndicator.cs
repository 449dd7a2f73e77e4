namespace Marchwyn.UI;

/// <summary>A badge with the number of quest rewards that wait to be claimed.</summary>
public sealed class UIQuestIndicator : Component
{
    public SceneObject IndicatorImageObject { get; set; }
    public Text IndicatorText { get; set; }

    public void SetIndicator()
    {
        int waiting = QuestController.Instance.GetListOfDoneQuests().Count;
        IndicatorImageObject.SetActive(waiting > 0 && !TutorialController.Instance.IsInTutorial);
        IndicatorText.Value = $"{waiting}";
    }

    protected override void Enabled()
    {
        SetIndicator();
        QuestController.OnQuestComplete += HandleOnQuestChanged;
        QuestController.OnQuestStateUpdate += HandleOnQuestChanged;
    }

    protected override void Disabled()
    {
        QuestController.OnQuestComplete -= HandleOnQuestChanged;
        QuestController.OnQuestStateUpdate -= HandleOnQuestChanged;
    }

    private void HandleOnQuestChanged(Quest quest) => SetIndicator();
}
