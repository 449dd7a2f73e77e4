namespace Marchwyn.Network;

public sealed partial class NetworkController
{
    public delegate void OnConnectToLobbyHandler();

    public static event OnConnectToLobbyHandler? OnConnectToLobby;

    public delegate void OnRoomListUpdateHandler();

    public static event OnRoomListUpdateHandler? OnRoomListUpdate;

    public delegate void OnPlayerIsOfflineHandler(bool isOffline);

    public static event OnPlayerIsOfflineHandler? OnPlayerIsOffline;

    public bool UseOfflineMode
    {
        get => useOfflineMode;
        set
        {
            useOfflineMode = value;
            Multiplayer.Client.PlayOffline(value);
            OnPlayerIsOffline?.Invoke(value);
        }
    }

    public void SwitchToOfflineMode() => UseOfflineMode = true;

    /// <summary>Connects where that makes sense; with <paramref name="force"/> after dropping what there is.</summary>
    public void ConnectToNetwork(bool force)
    {
    }

    public void Reconnect()
    {
    }

    /// <summary>Waits for a connection, and goes offline when there is none.</summary>
    public IEnumerator<Wait> CheckConnection()
    {
        yield break;
    }

    public void DisconnectFromServer() => Multiplayer.Client.Disconnect();
}
