namespace Marchwyn.Profile;

/// <summary>Talks to the backend, which keeps players, friends and leagues.</summary>
public sealed class ServerCommunicationController : Component
{
    public delegate void OnPlayerRegisteredHandler(string userIdFromServer);

    public static event OnPlayerRegisteredHandler? OnPlayerRegistered;

    public delegate void OnPlayerRegisteredFailedHandler(bool isBackendServerOnline);

    public static event OnPlayerRegisteredFailedHandler? OnPlayerRegisteredFailed;

    public static ServerCommunicationController Instance { get; private set; }

    /// <summary>The backend knows this player.</summary>
    public bool IsRegisteredOnServer { get; private set; }

    public void GetBalancingData() { }

    public void UpdateAutoLeagueScore(int scoreToAdd)
    {
        if (!IsRegisteredOnServer)
            DebugController.LogWarning("#### UpdateAutoLeagueScore - is not registered on server");
    }

    /// <summary>Tells the backend what has changed about the player; without a name he keeps his.</summary>
    public void UpdateUser(string playerName) { }

    /// <summary>The backend has answered that it knows this player.</summary>
    internal void AcceptRegistration(string userIdFromServer)
    {
        IsRegisteredOnServer = true;
        OnPlayerRegistered?.Invoke(userIdFromServer);
    }

    protected override void Created() => Instance = this;
}
