/*
 * Connects the controller's handlers to the events of the game and of the rooms client, and
 * disconnects them again. Each source has a pair of methods whose lists mirror each other, so an
 * event added to one must be added to the other. The handlers carry most of the control flow
 * between the parts of this class: loading the save game starts a connection attempt, and the
 * client's events then drive the lobby, room and reconnect logic.
 */
namespace Marchwyn.Network;

/// <summary>Event subscriptions.</summary>
public sealed partial class NetworkController
{
    /// <summary>
    /// Call it once for each UnsubscribeFromGame: a second subscription would run every handler
    /// twice, and one removal takes away only one of the two.
    /// </summary>
    private void SubscribeToGame()
    {
        SaveController.OnSaveGameLoaded += HandleOnSavegameLoaded;
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        Level.OnLevelUp += HandleOnNationLevelUp;
        SocialLoginController.OnFriendsLoaded += HandleOnFriendsLoaded;
        SocialLoginController.OnLoggedOut += UpdatePlayerPropertiesOutsideRoom;
        // Returning to the main screen leaves the room and may try to end offline mode.
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
        LeaderboardController.OnRoundFinished += HandleOnRoundFinished;
        GameController.OnCancelGameStarted += HandleOnPrepareCancelGame;
        GameController.OnCancelGame += HandleOnCancelGame;
        LogoAnimationCanvas.OnMatchCountdownEnded += HandleOnMatchCountdownEnded;
        PerformanceMonitorController.OnPerformanceViolation += HandleOnPerformanceViolation;
        LiveMissionController.OnLiveMissionCooldownStarted += HandleOnLiveMissionCooldownStarted;
        LiveMissionController.OnLiveMissionCountdownStarted += HandleOnLiveMissionCountdownStarted;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
    }

    /// <summary>
    /// These are static events, which hold a reference to this controller; without the removal they
    /// would keep it alive and go on calling it.
    /// </summary>
    private void UnsubscribeFromGame()
    {
        SaveController.OnSaveGameLoaded -= HandleOnSavegameLoaded;
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        Level.OnLevelUp -= HandleOnNationLevelUp;
        SocialLoginController.OnFriendsLoaded -= HandleOnFriendsLoaded;
        SocialLoginController.OnLoggedOut -= UpdatePlayerPropertiesOutsideRoom;
        MainUIController.OnGameScreenChanged -= HandleOnGameScreenChanged;
        LeaderboardController.OnRoundFinished -= HandleOnRoundFinished;
        GameController.OnCancelGameStarted -= HandleOnPrepareCancelGame;
        GameController.OnCancelGame -= HandleOnCancelGame;
        LogoAnimationCanvas.OnMatchCountdownEnded -= HandleOnMatchCountdownEnded;
        PerformanceMonitorController.OnPerformanceViolation -= HandleOnPerformanceViolation;
        LiveMissionController.OnLiveMissionCooldownStarted -= HandleOnLiveMissionCooldownStarted;
        LiveMissionController.OnLiveMissionCountdownStarted -= HandleOnLiveMissionCountdownStarted;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
    }

    private void SubscribeToClient()
    {
        // Cancels a pending Reconnect and notes the time, from which ScheduleReconnect later
        // judges whether the connection was stable.
        Client.Connected += HandleConnected;
        // Joining the lobby, not merely connecting, clears the lost-connection flags and switches
        // offline mode off.
        Client.LobbyJoined += HandleLobbyJoined;
        Client.Disconnected += ScheduleReconnect;
        // This handler calls ScheduleReconnect itself, but only after it has read connectedAt,
        // which that call sets to 0.
        Client.ConnectionFailed += HandleConnectionFailed;
        Client.RoomListChanged += HandleRoomListChanged;
        // A failed random join and a failed join of a particular room share one handler, so its
        // signature must suit both events.
        Client.RandomJoinFailed += StartAnotherAttemptToCreateNewRoom;
        Client.JoinFailed += StartAnotherAttemptToCreateNewRoom;
        Client.RoomJoined += HandleRoomJoined;
        Client.RoomLeft += HandleRoomLeft;
        Client.PlayerJoined += HandlePlayerJoined;
        Client.PlayerLeft += HandlePlayerLeft;
        Client.MasterChanged += HandleMasterChanged;
    }

    /// <summary>
    /// Removal matches the method and its instance, so name the same handler here as in
    /// SubscribeToClient; a lambda written anew would remove nothing.
    /// </summary>
    private void UnsubscribeFromClient()
    {
        Client.Connected -= HandleConnected;
        Client.LobbyJoined -= HandleLobbyJoined;
        Client.Disconnected -= ScheduleReconnect;
        Client.ConnectionFailed -= HandleConnectionFailed;
        Client.RoomListChanged -= HandleRoomListChanged;
        Client.RandomJoinFailed -= StartAnotherAttemptToCreateNewRoom;
        Client.JoinFailed -= StartAnotherAttemptToCreateNewRoom;
        Client.RoomJoined -= HandleRoomJoined;
        Client.RoomLeft -= HandleRoomLeft;
        Client.PlayerJoined -= HandlePlayerJoined;
        Client.PlayerLeft -= HandlePlayerLeft;
        Client.MasterChanged -= HandleMasterChanged;
    }
}
