namespace Marchwyn.UI;

/// <summary>The confirmation popup for leaving a match.</summary>
public sealed class UILeaveLiveGame : Component
{
    public void ActionOnClose()
    {
        GameController.Instance.GameCanceled = false;

        InputController.Instance.IsInMatch = true;
        GUIController.Instance.ActionContinueGame();
    }

    public void ActionLeaveGame()
    {
        ActionOnClose();
        AnalyticsController.Instance.LogEvent("LeaveMatchWithButton");
        AnalyticsController.Instance.BattleEndState = "LeaveMatchWithButton";
        GameController.Instance.CancelGame(true, false);
        MainUIController.Instance.CheckRepairAtSkillCardMenu = true;
    }
}
