namespace Marchwyn.UI;

/// <summary>A developer's field for a room code; it starts with the player's own.</summary>
public sealed class UIFriendRoomMainMenuDebug : Component
{
    public InputField FriendCodeInput { get; set; }

    public void JoinOrCreateRoom() => MainUIController.Instance.CheckAndStartBattle(FriendCodeInput.Value, false);

    protected override void Enabled()
    {
        SaveController.OnSaveGameLoaded += FillLater;
        FillLater();
    }

    protected override void Disabled() => SaveController.OnSaveGameLoaded -= FillLater;

    private void FillLater() => CallLater(nameof(Fill), 1);

    private void Fill() => FriendCodeInput.Value = NetworkController.Instance.JoinRoomCode;
}
