namespace Marchwyn.Modes;

/// <summary>A bobbing arrow that points at a menu control when a matching quest is started.</summary>
public sealed class QuestTriggerArrow : Component
{
    private const float BobSeconds = 1;

    private Tween? arrowTween;
    private Vector2 arrowSpawnPosition;

    public List<QuestType> QuestTypes { get; set; } = [];
    public List<QuestTargetType> QuestTargetTypes { get; set; } = [];
    public SceneObject ArrowTransform { get; set; }
    public bool IsMovingInX { get; set; }
    public float MoveOffset { get; set; }

    public void KillTween() => arrowTween?.Stop();

    protected override void Created() => arrowSpawnPosition = ArrowTransform.Rect.At;

    protected override void Enabled()
    {
        ResetArrow();
        QuestController.OnQuestStart += HandleOnQuestStart;
        UIFeedbackController.OnFeedbackScreenOpened += ResetArrow;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    protected override void Disabled()
    {
        KillTween();
        if (ArrowTransform.Exists())
            ArrowTransform.SetActive(false);
        QuestController.OnQuestStart -= HandleOnQuestStart;
        UIFeedbackController.OnFeedbackScreenOpened -= ResetArrow;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
    }

    private void ResetArrow()
    {
        KillTween();
        ArrowTransform.Rect.At = arrowSpawnPosition;
        ArrowTransform.SetActive(false);
    }

    // the bars stay enabled across screens, so their arrows would bob on
    private void HandleOnGameScreenChanged(GameScreen gameScreen) => ResetArrow();

    private void HandleOnQuestStart(Quest quest)
    {
        if (TutorialController.Instance.IsInTutorial)
            return;
        ResetArrow();
        if (!QuestTypes.Contains(quest.QuestType) || !QuestTargetTypes.Contains(quest.QuestTargetType))
            return;
        ArrowTransform.SetActive(true);
        int axis = IsMovingInX ? 0 : 1;
        arrowTween = ArrowTransform
            .Rect.MoveAxisTo(axis, arrowSpawnPosition[axis] - MoveOffset, BobSeconds)
            .Ease(Ease.InOutQuad)
            .Loop(pingPong: true);
    }
}
