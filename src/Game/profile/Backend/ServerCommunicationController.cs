namespace Marchwyn.Profile;

/// <summary>The client of the backend, which stores players, friends and leagues.</summary>
public sealed class ServerCommunicationController : Component
{
    public delegate void OnPlayerRegisteredHandler(string userIdFromServer);

    public static event OnPlayerRegisteredHandler? OnPlayerRegistered;

    public delegate void OnPlayerRegisteredFailedHandler(bool isBackendServerOnline);

    public static event OnPlayerRegisteredFailedHandler? OnPlayerRegisteredFailed;

    public static event Action? OnPlayerUpdated;

    public delegate void OnServerRequestFailedHandler(RequestType requestType, int responseCode);

    public static event OnServerRequestFailedHandler? OnServerRequestFailed;

    public static ServerCommunicationController Instance { get; private set; }

    /// <summary>The player is registered with the backend.</summary>
    public bool IsRegisteredOnServer { get; private set; }

    public void GetBalancingData() { }

    public void GetLeagueData(bool forceUpdate) { }

    public bool IsWaitingFor(RequestType requestType) => false;

    public void GetFinishedOffers() { }

    public void SendTransaction(string currency, int value, string type) { }

    public void Register(string playerName) { }

    public void UpdateAutoLeagueScore(int scoreToAdd)
    {
        if (!IsRegisteredOnServer)
            DebugController.LogWarning("#### UpdateAutoLeagueScore - is not registered on server");
    }

    /// <summary>Sends the player's changed data; an empty name keeps the current one.</summary>
    public void UpdateUser(string playerName) { }

    /// <summary>Handles the backend's confirmation of the registration.</summary>
    internal void AcceptRegistration(string userIdFromServer)
    {
        IsRegisteredOnServer = true;
        AnalyticsController.Instance.SetUserID(userIdFromServer);
        OnPlayerRegistered?.Invoke(userIdFromServer);
    }

    protected override void Created() => Instance = this;
}
