namespace Marchwyn.UI;

/// <summary>The confirmation popup for leaving a match; it ticks the live missions that were played.</summary>
public sealed class UILeaveLiveGame : Component
{
    private const string LeaveEvent = "LeaveMatchWithButton";

    /// <summary>A check mark for each live mission of a match.</summary>
    public List<Image> CheckMissions { get; set; } = [];

    private static int MissionsPlayed => LiveMissionController.Instance.GetLiveMissionResults().Count;

    public void ActionOnClose() => ContinueMatch();

    public void ActionLeaveGame()
    {
        ActionOnClose();
        AnalyticsController.Instance.LogEvent(LeaveEvent, new() { ["LiveMissionsPlayed"] = $"{MissionsPlayed}" });
        AnalyticsController.Instance.BattleEndState = LeaveEvent;
        GameController.Instance.CancelGame(true, false);
        MainUIController.Instance.CheckRepairAtSkillCardMenu = true;
    }

    public void SetPlayedMissions()
    {
        for (int i = 0; i < CheckMissions.Count; i++)
            CheckMissions[i].IsEnabled = i < MissionsPlayed;
    }

    internal static void ContinueMatch()
    {
        GameController.Instance.GameCanceled = false;
        InputController.Instance.IsInMatch = true;
        GUIController.Instance.ActionContinueGame();
    }

    // the match goes on behind the dialog, and a mission may end meanwhile
    protected override void Frame() => SetPlayedMissions();

    protected override void Enabled() => SetPlayedMissions();
}
