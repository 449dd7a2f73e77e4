namespace Marchwyn.UI;

/// <summary>The confirmation popup for leaving a match; it ticks the live missions that were played.</summary>
public sealed class UILeaveLiveGame : Component
{
    private const string LeaveEvent = "LeaveMatchWithButton";

    /// <summary>A check mark for each live mission of a match.</summary>
    public List<Image> CheckMissions { get; set; } = [];

    private static IReadOnlyList<LiveMissionResult> Results => LiveMissionController.Instance.GetLiveMissionResults();

    public void ActionOnClose() => ContinueMatch();

    public void ActionLeaveGame()
    {
        ActionOnClose();
        AnalyticsController.Instance.LogEvent(LeaveEvent, new() { ["LiveMissionsPlayed"] = $"{Results.Count}" });
        AnalyticsController.Instance.BattleEndState = LeaveEvent;
        GameController.Instance.CancelGame(true, false);
        MainUIController.Instance.CheckRepairAtSkillCardMenu = true;
    }

    public void SetPlayedMissions()
    {
        for (int i = 0; i < CheckMissions.Count; i++)
            CheckMissions[i].IsEnabled = HasPlayed(i + 1);
    }

    internal static void ContinueMatch()
    {
        GameController.Instance.GameCanceled = false;
        InputController.Instance.IsInMatch = true;
        GUIController.Instance.ActionContinueGame();
    }

    /// <summary>Who joined his friends late has not played their first missions.</summary>
    private static bool HasPlayed(int number)
    {
        for (int i = 0; i < Results.Count; i++)
        {
            if (Results[i].Id == number)
                return true;
        }
        return false;
    }

    // the match goes on behind the dialog, and a mission may end meanwhile
    protected override void Frame() => SetPlayedMissions();

    protected override void Enabled() => SetPlayedMissions();

    protected override void Disabled() => LatePressGuard.HandleClosed();
}
