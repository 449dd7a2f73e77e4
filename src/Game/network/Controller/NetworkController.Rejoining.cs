namespace Marchwyn.Network;

/// <summary>Returning to a match after its connection was lost.</summary>
public sealed partial class NetworkController
{
    private bool isTryToReconnect;

    /// <summary>Joins the last room again. The match is cancelled if that room is gone, full or closed.</summary>
    [PublicAPI]
    public void TryToReconnect()
    {
        GUIController.Instance.DisablePanels(false);
        StartReconnect();
    }

    private void StartReconnect()
    {
        if (isStillJoinOrCreateRoom)
            return;
        IsConnectionLost = false;
        isTryToReconnect = true;
        // a failure on the way is one of entering a match, not one within it
        MainUIController.Instance.OpenScreen(GameScreen.Waiting);
        if (GameServer.IsReachable && roomName.Length > 0)
            LeaveAndJoinNewRoom(roomName);
        else
            CancelReconnect();
    }

    private void CancelReconnect()
    {
        isTryToReconnect = isStillJoinOrCreateRoom = false;
        LogoAnimationCanvas.Instance.HideClouds();
        GameController.Instance.CancelGame(false, false);
    }
}
