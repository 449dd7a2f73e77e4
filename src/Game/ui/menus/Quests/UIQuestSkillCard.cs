namespace Marchwyn.UI;

/// <summary>The card with which the tutorial leads a new player to the quests.</summary>
public sealed class UIQuestSkillCard : UISkillCard
{
    private const float DialogDelaySeconds = 1;

    private static TutorialController Tutorial => TutorialController.Instance;

    public void Init()
    {
        Parts.SkillCardAnimationParent?.LocalScale = Vector3.One;
        SetState(isFold: Tutorial.IsInTutorial, isInit: true);
    }

    public void ActionOnQuestSkillCard()
    {
        PunchHighlightCard();
        if (!Tutorial.IsInTutorial)
        {
            MainUIController.Instance.OpenScreen(GameScreen.Quest);
            return;
        }
        // first, because the quests are reset for the current step
        Tutorial.CurrentTutorialStep = TutorialSteps.QuestTutorial;
        Tutorial.StartQuestTutorial();
    }

    public IEnumerator<Wait> PlayTutorialFlipAnimation()
    {
        Tutorial.TrackTutorialStepEnded(13, "openFreeCards", "TreasureRoomScreen");
        Tutorial.TrackTutorialStepStarted(14, "openQuestSystem");
        FlipOpenCard();
        yield return Wait.Seconds(DialogDelaySeconds);
        Tutorial.Show(TutorialDialogs.OpenQuests);
    }

    // it shows no card of the collection, so it follows none of the base's events
    protected override void Enabled()
    {
        Init();
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;
    }

    protected override void Disabled() => ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;

    private void HandleOnTutorialDialogClosed(int currentDialogIndex)
    {
        if (currentDialogIndex == TutorialDialogs.TurnQuestCard)
            StartRoutine(PlayTutorialFlipAnimation());
    }
}
