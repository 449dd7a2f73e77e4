namespace Marchwyn.Network;

/// <summary>The connection to the service, or offline mode, where matches run on this device alone.</summary>
public sealed partial class NetworkController
{
    private const int MostChecks = 3;
    private const float LongestPause = 30;
    private const float GoodConnectionSeconds = 10;

    public delegate void OnPlayerIsOfflineHandler(bool isOffline);

    public static event OnPlayerIsOfflineHandler? OnPlayerIsOffline;

    private float reconnectPause;
    private float connectedAt;
    private bool hasRegionFailed;

    public bool UseOfflineMode
    {
        get => useOfflineMode;
        set
        {
            useOfflineMode = value;
            Client.PlayOffline(value);
            OnPlayerIsOffline?.Invoke(value);
        }
    }

    private static bool IsTutorialMatch =>
        TutorialController.Instance.IsInTutorial || TutorialController.Instance.IsMissionTutorialActive();

    private static int PreferedRegion => OptionController.Instance.PreferedRegion;

    public void SwitchToOfflineMode() => UseOfflineMode = true;

    /// <summary>Connects where that makes sense; with <paramref name="force"/> also away from a region that is no longer wanted.</summary>
    public void ConnectToNetwork(bool force)
    {
        if (IsTutorialMatch)
            return;
        UseOfflineMode = !GameServer.IsReachable || !Balancing.IsBalancingLoaded || DebugOfflineMode;
        if (useOfflineMode || (Client.IsConnected && Client.RegionCode == PreferedRegion))
            return;
        if (force && Client.State != ClientState.Disconnected)
            Client.Disconnect();
        else
            Reconnect();
    }

    public void Reconnect()
    {
        if (IsTutorialMatch || useOfflineMode || Client.State != ClientState.Disconnected)
            return;
        // a region that has gone must not cut its players off
        Client.Connect(hasRegionFailed ? Region.Best : PreferedRegion);
    }

    /// <summary>Waits for a connection, and goes offline when there is none.</summary>
    public IEnumerator<Wait> CheckConnection()
    {
        if (Client.IsConnected)
            yield break;
        yield return Wait.Seconds(Client.State == ClientState.Disconnected ? 0.5f : 1);
        for (int checks = 0; !Client.IsConnected; checks++)
        {
            if (checks == MostChecks)
            {
                UseOfflineMode = true;
                yield break;
            }
            Reconnect();
            yield return Wait.Seconds(1);
        }
    }

    public void DisconnectFromServer() => Client.Disconnect();

    /// <summary>At once after a good connection, then with growing pauses: a server in trouble has enough to do.</summary>
    private void ReconnectSoon()
    {
        // a loss is told twice, as a failure and as the end of a connection
        if (IsCallPending(nameof(Reconnect)))
            return;
        if (connectedAt > 0 && Time.Real - connectedAt > GoodConnectionSeconds)
            reconnectPause = 0;
        connectedAt = 0;
        CallLater(nameof(Reconnect), reconnectPause);
        reconnectPause = Math.Clamp(2 * reconnectPause, 1, LongestPause);
    }

    private void HandleOnSavegameLoaded()
    {
        UpdatePlayerProperties();
        ConnectToNetwork(false);
        DeriveJoinRoomCode();
    }

    private void HandleOnGameScreenChanged(GameScreen screen)
    {
        if (screen != GameScreen.MainScreen)
            return;
        canChangeMasterClient = false;
        if (TutorialController.Instance.IsInTutorial)
            return;
        if (Client.IsInRoom)
            Client.LeaveRoom();
        if (!GameServer.IsReachable)
            UseOfflineMode = true;
        else if (useOfflineMode)
            ConnectToNetwork(false);
    }
}
