/*
 * Decides whether the game plays online or offline, and keeps trying to reach the server.
 * ConnectToNetwork sets the mode and Reconnect makes the attempt, but only from the disconnected
 * state. After a failure or a disconnect, ScheduleReconnect queues the next attempt, with a delay
 * that depends on how long the last connection held. A tutorial match blocks new attempts.
 */
namespace Marchwyn.Network;

/// <summary>The connection to the rooms server, and offline mode, in which matches run locally.</summary>
public sealed partial class NetworkController
{
    private const int MaxConnectionChecks = 3;
    private const float MaxReconnectDelaySeconds = 30;
    private const float StableConnectionSeconds = 10;

    public delegate void OnPlayerIsOfflineHandler(bool isOffline);

    [PublicAPI]
    public static event OnPlayerIsOfflineHandler? OnPlayerIsOffline;

    /// <summary>
    /// The wait before the next scheduled attempt; ScheduleReconnect raises it for the one after.
    /// </summary>
    private float reconnectDelaySeconds;
    /// <summary>
    /// Set from Time.Real on connecting; 0 means no connection since the last scheduled attempt.
    /// </summary>
    private float connectedAt;
    private bool hasRegionFailed;

    public bool UseOfflineMode
    {
        get => useOfflineMode;
        // Listeners are told on each assignment, even when the value stays the same.
        set
        {
            useOfflineMode = value;
            Client.PlayOffline(value);
            OnPlayerIsOffline?.Invoke(value);
        }
    }

    private static bool IsTutorialMatch => TutorialController.Instance.IsInTutorialMatch;

    private static int PreferedRegion => OptionController.Instance.PreferedRegion;

    public void SwitchToOfflineMode() => UseOfflineMode = true;

    /// <summary>Connects if possible; <paramref name="force"/> also drops a connection to another region.</summary>
    public void ConnectToNetwork(bool force)
    {
        if (IsTutorialMatch)
            return;
        UseOfflineMode = !GameServer.IsReachable || !Balancing.IsBalancingLoaded || DebugOfflineMode;
        if (useOfflineMode || (Client.IsConnected && Client.RegionCode == PreferedRegion))
            return;
        // Reconnect does nothing unless the client is disconnected, so the old connection is only
        // dropped here; the Disconnected handler then schedules the new attempt.
        if (force && Client.State != ClientState.Disconnected)
            Client.Disconnect();
        else
            Reconnect();
    }

    public void Reconnect()
    {
        if (IsTutorialMatch || useOfflineMode || Client.State != ClientState.Disconnected)
            return;
        // fall back to the best region when the preferred one is down
        Client.Connect(hasRegionFailed ? Region.Best : PreferedRegion);
    }

    /// <summary>Waits for a connection, and goes offline when there is none.</summary>
    public IEnumerator<Wait> CheckConnection()
    {
        if (Client.IsConnected)
            yield break;
        yield return Wait.Seconds(Client.State == ClientState.Disconnected ? 0.5f : 1);
        // Three rounds of reconnecting and waiting a second, then offline: after about 3.5 s when
        // it began disconnected, otherwise 4 s.
        for (int checks = 0; !Client.IsConnected; checks++)
        {
            if (checks == MaxConnectionChecks)
            {
                UseOfflineMode = true;
                yield break;
            }
            Reconnect();
            yield return Wait.Seconds(1);
        }
    }

    public void DisconnectFromServer() => Client.Disconnect();

    /// <summary>Reconnects at once after a stable connection, then with exponential back-off.</summary>
    private void ScheduleReconnect()
    {
        // a lost connection raises both ConnectionFailed and Disconnected
        if (IsCallPending(nameof(Reconnect)))
            return;
        // This must come before connectedAt is cleared. A connection that held for 10 s or less
        // keeps the grown delay, so one that keeps dropping is not retried at once.
        if (connectedAt > 0 && Time.Real - connectedAt > StableConnectionSeconds)
            reconnectDelaySeconds = 0;
        connectedAt = 0;
        CallLater(nameof(Reconnect), reconnectDelaySeconds);
        // Starting from 0, the delays run 0, 1, 2, 4, 8, 16 and then 30 s; the lower bound of 1
        // gets the doubling past 0.
        reconnectDelaySeconds = Math.Clamp(2 * reconnectDelaySeconds, 1, MaxReconnectDelaySeconds);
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
        // Back on the main screen, offline mode is judged anew: an unreachable server turns it on,
        // otherwise ConnectToNetwork may end it.
        if (!GameServer.IsReachable)
            UseOfflineMode = true;
        else if (useOfflineMode)
            ConnectToNetwork(false);
    }
}
