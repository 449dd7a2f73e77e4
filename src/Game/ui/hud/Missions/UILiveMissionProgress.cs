namespace Marchwyn.UI;

/// <summary>Shows which of the match's missions is on, with a check mark for each finished one.</summary>
public sealed class UILiveMissionProgress : Component
{
    public List<Image> CheckMarks { get; set; } = [];
    public Text Mission { get; set; }
    public IntVariable LiveMissionIndex { get; set; }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        Show();
    }

    protected override void Disabled() => LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) => Show();

    private void Show()
    {
        SetMisssion(LiveMissionIndex.Value + 1);
        SwitchCheckMarks(LiveMissionIndex.Value);
    }

    private void SetMisssion(int number) =>
        Mission.Value =
            number <= LiveMissionController.MissionsPerMatch
                ? Helpers.GetLocalizedString("LiveMission.Counter").Replace("[Value]", $"{number}")
                : Helpers.GetLocalizedString("Panel.MatchResultLiveMission.Title");

    private void SwitchCheckMarks(int finished)
    {
        for (int i = 0; i < CheckMarks.Count; i++)
            CheckMarks[i].IsEnabled = i < finished;
    }
}
