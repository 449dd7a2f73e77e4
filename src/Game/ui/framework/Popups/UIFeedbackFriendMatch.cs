namespace Marchwyn.UI;

/// <summary>
/// Creates a room for friends, or joins a friend's room by its code. It opens when such a room can't be entered or
/// opened, and says why.
/// </summary>
public sealed class UIFeedbackFriendMatch : UIFeedbackPanelBase, IFeedbackPanel
{
    public Text TitleText { get; set; }
    public Text HostText { get; set; }
    public Text GuestText { get; set; }
    public Button CreateButton { get; set; }
    public InputField JoinRoomCode { get; set; }

    /// <param name="param1">Why the room can't be entered, if that was tried.</param>
    /// <param name="param2">The code of that room.</param>
    public void Init(FeedbackScreen feedbackScreen, object? param1, object? param2, object? param3)
    {
        if (param1 is not JoinFailure refusal || param2 is not string code)
            return;
        TitleText.Value = Helpers.GetLocalizedString($"FriendMatch.{refusal}");
        JoinRoomCode.Object.GetRequired<UIRoomCode>().Fill(code);
        if (refusal != JoinFailure.NameTaken)
            return;
        GuestText.Value = Helpers.GetLocalizedString("FriendMatch.Return");
        // the server gives another room only to those whose code it knows
        CreateButton.IsInteractable = GameState.Instance.UserIdFromServer != GameState.Unregistered;
        if (CreateButton.IsInteractable)
            HostText.Value = Helpers.GetLocalizedString("FriendMatch.Strangers");
        HighlightJoin();
        // who closes the popup finds the code again beside the button that opens another room
        NetworkController.Instance.TypedCode = code;
    }

    public void ActionOnCreateFriendsMatch()
    {
        MainUIController.Instance.OpenFriendsRoom();
        ActionClose();
    }

    public void ActionOnJoinFriendsMatch()
    {
        if (JoinRoomCode.Value.Length == 0)
            return;
        MainUIController.Instance.JoinFriendsRoom(JoinRoomCode.Value);
        ActionClose();
    }

    /// <summary>Also leaves the play panel, which the popup's own close button keeps open.</summary>
    [PublicAPI]
    public void ActionOnClose()
    {
        ActionClose();
        MainUIController.Instance.SetMainMenuPanel(true, false);
    }

    /// <summary>It is mostly friends who play on in there, and he would leave them with the other button.</summary>
    private void HighlightJoin()
    {
        var create = CreateButton.Object.GetRequired<Image>();
        var join = JoinRoomCode.Object.GetRequired<UIRoomCode>().OkButton.Object.GetRequired<Image>();
        (create.Sprite, join.Sprite) = (join.Sprite, create.Sprite);
    }

    protected override void Enabled()
    {
        base.Enabled();
        JoinRoomCode.Value = "";
    }
}
