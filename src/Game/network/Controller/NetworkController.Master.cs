namespace Marchwyn.Network;

/// <summary>Handing over the master role, and pausing the app.</summary>
public sealed partial class NetworkController
{
    private const float HandoverDelaySeconds = 20;

    /// <summary>Hands the master role to the first other player who is not paused.</summary>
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

    public bool IsPlayerInPause(RoomPlayer player) => player.Properties.Get(PlayerPropertyKeys.IsPaused, false);

    /// <summary>Claims the master role.</summary>
    public void GetMasterClient() => Client.AppointMaster(Client.LocalPlayer);

    public void ActivateMasterClientCheck() => canChangeMasterClient = true;

    /// <summary>Matchmaking joins a room only between its live missions.</summary>
    public void SetLiveMissionCoolDownRoomProperty(bool isInLiveMissionCooldown)
    {
        if (Client is { IsInRoom: true, IsMaster: true })
            Client.SetRoomProperties(new PropertyTable { [CooldownKey] = isInLiveMissionCooldown });
    }

    /// <summary>
    /// A paused app runs no frames, so it leaves the match. On a desktop only quitting pauses a match. The pause property
    /// is set first, so that this player is not chosen as master.
    /// </summary>
    protected override void AppPaused(bool paused)
    {
        Client.SetPlayerProperties(new PropertyTable { [PlayerPropertyKeys.IsPaused] = paused });
        if (!Client.IsConnected)
            HandleConnectionLoss();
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
        // the pause has interrupted the match entry
        else if (IsWaitingForMatch)
            AbortMatchEntry(showError: false);
    }

    private void HandleOnMatchCountdownEnded(bool afterRespawn)
    {
        if (!afterRespawn)
            StartRoutine(LeadOwnFriendsRoom());
        if (!canChangeMasterClient)
            CallLater(nameof(ActivateMasterClientCheck), HandoverDelaySeconds);
    }

    private void HandleOnPerformanceViolation()
    {
        // a master who is waiting for friends keeps the role and with it the start button
        if (UseMasterClientExchange && canChangeMasterClient && GameController.Instance.IsRoundStarted)
            SwitchMasterClient();
    }

    /// <summary>Friends who have finished a mission get no stranger: he would not play his three.</summary>
    private void HandleOnLiveMissionCooldownStarted(int secondsLeft) =>
        SetLiveMissionCoolDownRoomProperty(FriendsMissionCount.Value == 0);

    private void HandleOnLiveMissionCountdownStarted() => SetLiveMissionCoolDownRoomProperty(false);

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        missionStartedAt = Time.Real;
        SetLiveMissionCoolDownRoomProperty(false);
    }
}
