namespace Marchwyn.UI;

/// <summary>The main screen's way to the quests, with the number of finished ones.</summary>
public sealed class UIQuestButton : Component
{
    private const float PointerDelaySeconds = 0.5f;

    public SceneObject TutorialFingerObject { get; set; }
    public SceneObject ArrowHelperObject { get; set; }
    public SceneObject NotificationObject { get; set; }
    public Text DoneQuestsCountText { get; set; }
    public Image ProgressImage { get; set; }

    public void Init()
    {
        var quests = QuestController.Instance;
        TutorialFingerObject.SetActive(false);
        ArrowHelperObject.SetActive(false);
        NotificationObject.SetActive(quests.HasDoneQuests());
        int total = quests.GetAmountOfTotalQuests();
        int finished = total - quests.GetListOfOpenQuests().Count;
        DoneQuestsCountText.Value = $"{finished}/{total}";
        ProgressImage.Fill = (float)finished / Math.Max(total, 1);
    }

    public void ActionOnOpenQuest()
    {
        TutorialFingerObject.SetActive(false);
        MainUIController.Instance.OpenScreen(GameScreen.Quest);
    }

    public void ShowTutorialObjects()
    {
        TutorialFingerObject.SetActive(true);
        ArrowHelperObject.SetActive(true);
    }

    protected override void Enabled()
    {
        Init();
        // only in its own lesson: before and after it something else is pointed at
        if (
            TutorialController.Instance is
            { CurrentTutorialStep: TutorialSteps.QuestTutorial, CurrentDialogIndex: TutorialDialogs.OpenQuests }
        )
            CallLater(nameof(ShowTutorialObjects), PointerDelaySeconds);
        QuestController.OnQuestComplete += HandleOnQuestComplete;
        QuestController.OnQuestStateUpdate += HandleOnQuestStateUpdate;
    }

    protected override void Disabled()
    {
        CancelCalls(nameof(ShowTutorialObjects));
        QuestController.OnQuestComplete -= HandleOnQuestComplete;
        QuestController.OnQuestStateUpdate -= HandleOnQuestStateUpdate;
    }

    private void HandleOnQuestComplete(Quest quest) => Init();

    private void HandleOnQuestStateUpdate(Quest quest) => Init();
}
