namespace Marchwyn.Network;

/// <summary>The master decides for the room. Who can't do it well passes the role on.</summary>
public sealed partial class NetworkController
{
    private const string PauseKey = "inPause";
    private const float FirstExchangeAfterSeconds = 20;

    /// <summary>Passes the role of the master on to somebody who is not in a pause.</summary>
    public void SwitchMasterClient()
    {
        if (Client is not { IsInRoom: true, IsMaster: true })
            return;
        foreach (var player in Client.Room.Players)
        {
            if (player.IsLocal || IsPlayerInPause(player))
                continue;
            Client.AppointMaster(player);
            return;
        }
    }

    public bool IsPlayerInPause(RoomPlayer player) => player.Properties.Get(PauseKey, false);

    /// <summary>Takes the role of the master.</summary>
    public void GetMasterClient() => Client.AppointMaster(Client.LocalPlayer);

    public void ActivateMasterClientCheck() => canChangeMasterClient = true;

    /// <summary>Players come into a room only between its live missions.</summary>
    public void SetLiveMissionCoolDownRoomProperty(bool isInLiveMissionCooldown)
    {
        if (Client is { IsInRoom: true, IsMaster: true })
            Client.SetRoomProperties(new PropertyTable { [CooldownKey] = isInLiveMissionCooldown });
    }

    /// <summary>
    /// In a pause nothing runs here, so the player leaves his match. He is marked first: whoever looks for a new master must
    /// not find him.
    /// </summary>
    protected override void AppPaused(bool paused)
    {
        Client.SetPlayerProperties(new PropertyTable { [PauseKey] = paused });
        if (!Client.IsConnected)
            LeaveLostMatch();
        else if (paused)
            LeaveForPause();
        else
            ReturnFromPause();
    }

    private void LeaveForPause()
    {
        wasStarted = true;
        if ((!Client.IsInRoom || useOfflineMode) && GameState.Instance.CurrentPlayMode != GameState.PlayMode.Training)
            return;
        SwitchMasterClient();
        LeaveRoom();
        Client.Flush();
        AnalyticsController.Instance.LogEvent("LeaveMatchWithButton");
        AnalyticsController.Instance.BattleEndState = "leaveMatchWithButton";
    }

    private void ReturnFromPause()
    {
        if (wasStarted)
            ConnectToNetwork(false);
        if (IsTutorialMatch)
            return;
        if (MainUIController.Instance.CurrentGameScreen == GameScreen.Battle)
            GameController.Instance.CancelGame(true, false);
        // the way into the match ended with the pause
        else if (IsWaitingForMatch)
            GiveUpMatch(isFault: false);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        if (!canChangeMasterClient)
            CallLater(nameof(ActivateMasterClientCheck), FirstExchangeAfterSeconds);
    }

    private void HandleOnPerformanceViolation()
    {
        // a host who waits for friends keeps his room, and its start button, however slow his machine is
        if (UseMasterClientExchange && canChangeMasterClient && GameController.Instance.IsRoundStarted)
            SwitchMasterClient();
    }

    private void HandleOnLiveMissionCooldownStarted(int secondsLeft) => SetLiveMissionCoolDownRoomProperty(true);

    private void HandleOnLiveMissionCountdownStarted() => SetLiveMissionCoolDownRoomProperty(false);

    private void HandleOnLiveMissionStarted(LiveMissionData mission) => SetLiveMissionCoolDownRoomProperty(false);
}
