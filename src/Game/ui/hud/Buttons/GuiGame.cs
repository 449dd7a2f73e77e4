namespace Marchwyn.UI;

/// <summary>The root of the HUD.</summary>
public sealed class GuiGame : Component
{
    public static GuiGame Instance { get; private set; }

    /// <summary>Whether the HUD's buttons accept input.</summary>
    public bool InGameButtonsAvailable { get; set; }

    public SceneObject CancelButtonObject { get; set; }

    private static bool IsWaitingForFriends =>
        (NetworkController.Instance.IsJoinByRoomCode || NetworkController.Instance.IsMatchAgainstFriends)
        && !GameController.Instance.IsRoundStarted;

    public void SetLiveMissionLastManStandingActive(bool isActive) { }

    public void InitButtons(bool afterRespawn)
    {
        if (!Object.IsActive || IsWaitingForFriends)
            return;
        SetButtonActivity(afterRespawn);
        InGameButtonsAvailable = true;
    }

    public void SetButtonActivity(bool afterRespawn) => ShowLeaveButton();

    public void ActionLeaveGameClick()
    {
        if (TutorialController.Instance.IsMissionTutorialActive())
            return;
        GameController.LeaveGameLogEvent = Enums.LeaveGameLogEvent.LeaveGame;
        GUIController.Instance.ShowLeaveGame();
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        ShowLeaveButton();
        InGameButtonsAvailable = true;
    }

    protected override void Disabled() => InGameButtonsAvailable = false;

    private void ShowLeaveButton() => CancelButtonObject.SetActive(!TutorialController.Instance.IsInTutorialMatch);
}
