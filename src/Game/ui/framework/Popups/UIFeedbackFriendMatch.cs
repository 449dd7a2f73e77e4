namespace Marchwyn.UI;

/// <summary>Creates a room for friends, or joins a friend's room by its code.</summary>
public sealed class UIFeedbackFriendMatch : UIFeedbackPanelBase
{
    public Button JoinGameButton { get; set; }
    public InputField JoinRoomCode { get; set; }

    public void ActionOnCreateFriendsMatch()
    {
        MainUIController.Instance.CheckAndStartBattle(NetworkController.Instance.JoinRoomCode, false);
        ActionClose();
    }

    public void ActionOnJoinFriendsMatch()
    {
        if (JoinRoomCode.Value.Length == 0)
            return;
        MainUIController.Instance.CheckAndStartBattle(JoinRoomCode.Value.ToUpperInvariant(), false);
        ActionClose();
    }

    /// <summary>Called when the player presses Return in the code field.</summary>
    public void ActionCloseEnterRoomCode()
    {
        JoinGameButton.IsInteractable = false;
        ActionOnJoinFriendsMatch();
    }

    public void ActionOnClose()
    {
        ActionClose();
        MainUIController.Instance.SetMainMenuPanel(true, false);
    }

    protected override void Enabled()
    {
        base.Enabled();
        JoinRoomCode.Value = "";
        ActionCloseEnterRoomCode();
    }
}
