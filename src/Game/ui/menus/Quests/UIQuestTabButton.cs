namespace Marchwyn.UI;

/// <summary>Counts the open or the rewarded quests, and scrolls the list to them.</summary>
public sealed class UIQuestTabButton : UITabButton
{
    public Text Label { get; set; }

    private bool CountsRewarded => Type != TabType.NonRewardedQuests;

    public override void Select(bool select)
    {
        SetText();
        base.Select(select);
        KeepLabelVisible();
        if (select)
            GetInParents<UIQuestScreen>()?.ScrollTo(CountsRewarded);
    }

    public void SetText()
    {
        var quests = QuestController.Instance;
        var (counted, term) = CountsRewarded
            ? (quests.GetListOfRewardedQuests(), "Quest.Task.State.Done")
            : (quests.GetListOfNonRewardedQuests(), "Quest.Task.State.Open");
        Label.Value = $"{counted.Count}/{quests.GetAmountOfTotalQuests()} {Texts.Get(term)}";
    }

    protected override void Enabled()
    {
        SetText();
        base.Select(Toggle.IsOn);
        KeepLabelVisible();
        QuestController.OnQuestStateUpdate += HandleOnQuestStateUpdate;
    }

    protected override void Disabled()
    {
        // the list opens with the open quests; not in Enabled, where the group would let the tab win that was on before
        Toggle.IsOn = !CountsRewarded;
        QuestController.OnQuestStateUpdate -= HandleOnQuestStateUpdate;
    }

    /// <summary>Other tabs hide their text while they are not selected; these have nothing else to show.</summary>
    private void KeepLabelVisible()
    {
        Tweens.Stop(Label);
        Label.Color = Color.White;
    }

    private void HandleOnQuestStateUpdate(Quest quest) => SetText();
}
