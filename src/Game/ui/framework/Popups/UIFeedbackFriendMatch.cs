namespace Marchwyn.UI;

/// <summary>
/// Creates a room for friends, or joins a friend's room by its code. It opens when a friend's room lets nobody in, and
/// says why.
/// </summary>
public sealed class UIFeedbackFriendMatch : UIFeedbackPanelBase, IFeedbackPanel
{
    public Text TitleText { get; set; }
    public InputField JoinRoomCode { get; set; }

    /// <param name="param1">The term of the title, if it is not the usual one.</param>
    public void Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is string title)
            TitleText.Value = Helpers.GetLocalizedString(title);
    }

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

    public void ActionOnClose()
    {
        ActionClose();
        MainUIController.Instance.SetMainMenuPanel(true, false);
    }

    protected override void Enabled()
    {
        base.Enabled();
        JoinRoomCode.Value = "";
    }
}
