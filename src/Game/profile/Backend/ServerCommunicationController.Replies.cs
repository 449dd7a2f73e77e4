/*
 * Turns a reply into changes of the game's state, whether it has just arrived or comes from the
 * cache. DoResponseActions first deals with codes of 400 or more, then hands the data to the
 * branch for the request type. Some branches send further requests: a booked score reloads the
 * league, and a table with an outdated player row sends the player's data, whose reply may load
 * the league again. The profile noted at the last such load ends that exchange.
 */
namespace Marchwyn.Profile;

/// <summary>What the game does with each reply.</summary>
public sealed partial class ServerCommunicationController
{
    private const int Ok = 200;
    private const int BadRequest = 400;
    private const int Forbidden = 403;
    private const int NotFound = 404;
    private const int ServerError = 500;

    public delegate void OnPlayerRegisteredHandler(string userIdFromServer);

    /// <summary>
    /// Raised after the id has been stored, so a handler already sees the new account.
    /// </summary>
    public static event OnPlayerRegisteredHandler? OnPlayerRegistered;

    public delegate void OnPlayerRegisteredFailedHandler(bool isBackendServerOnline);

    /// <summary>
    /// The flag is read after HandleRefusal has run, so a 404 to the registration reports false.
    /// </summary>
    public static event OnPlayerRegisteredFailedHandler? OnPlayerRegisteredFailed;

    public delegate void OnUserUpdateHandler();

    public static event OnUserUpdateHandler? OnPlayerUpdated;

    public delegate void OnPlayerUpdateFailedHandler();

    /// <summary>The backend has refused the player's data.</summary>
    public static event OnPlayerUpdateFailedHandler? OnPlayerUpdateFailed;

    public delegate void OnServerRequestFailedHandler(RequestType requestType, int responseCode);

    /// <summary>Raised for a code of 400 or more, but not when there was no answer.</summary>
    public static event OnServerRequestFailedHandler? OnServerRequestFailed;

    public static event Action? OnCompetitionEntered;

    private bool hasRegisteredAgain;
    /// <summary>
    /// Starts as a null name and two zeros, so that the first confirmed update counts as a change.
    /// </summary>
    private (string Name, int Level, int Prestige) profileAtLastFetch;

    public void DoResponseActions(ServerResponseData responseData, long responseCode, RequestType requestType)
    {
        // Comes before the branches, because they read what it changes: the account and the online
        // flag.
        if (responseCode >= BadRequest)
            HandleRefusal(responseData, (int)responseCode, requestType);
        // Data counts only with code 200; with any other code the branches get null, even if the
        // reply had a body.
        var data = responseCode == Ok ? responseData.JsonData : null;
        if (data is null && responseCode == Ok)
            DebugController.LogWarning(
                $"ServerCommunicationController | Request '{requestType}' ResponseData.JsonData null, unable to process request, check server!"
            );
        ServerResponseLog.Write(requestType, data);
        switch (requestType)
        {
            case RequestType.UserRegister:
                HandleRegistration(data?["user"], responseCode);
                break;
            case RequestType.UserUpdate:
                HandleUpdate(data, responseCode);
                break;
            // Doesn't look at the data, so the list is loaded again after a refusal too.
            case RequestType.FriendAdd or RequestType.FriendAccept or RequestType.FriendDelete:
                GetFriends();
                break;
            case RequestType.UserFind when data is not null:
                FriendsController.Instance.ReceivedSearchResult(data);
                break;
            case RequestType.FriendList when data is not null:
                FriendsController.Instance.ReceivedUpdateFriendList(data);
                break;
            // The order matters: Confirm first frees the place for the points that waited, then
            // GetLeagueData sends them, and its own request waits until they are answered. The new
            // table can thus include them.
            case RequestType.LeagueScore when data is not null:
                PendingScore.Confirm();
                GetLeagueData(true);
                break;
            case RequestType.LoadLeagueData when data is not null:
                HandleLeague(data);
                break;
            case RequestType.FinishedOffers when data is not null:
                OfferController.Instance.ReceivedFinishedOffers(data);
                break;
            case RequestType.BalancingValues when data is not null:
                Balancing.Instance.ParseConfigJSON(data);
                break;
            case RequestType.EnterCompetition when data is not null:
                OnCompetitionEntered?.Invoke();
                break;
        }
    }

    /// <summary>Handles the backend's confirmation of the registration.</summary>
    internal void AcceptRegistration(string userIdFromServer)
    {
        SetAccount(userIdFromServer);
        AnalyticsController.Instance.SetUserID(userIdFromServer);
        OnPlayerRegistered?.Invoke(userIdFromServer);
    }

    /// <summary>
    /// A null or empty result leaves the current name as it is.
    /// </summary>
    private static void TakeName(JSONObject? user)
    {
        if (Helpers.GetPlayerNameWithoutId(user?.GetText("name")) is { Length: > 0 } name)
            Player.Instance.PlayerName = name;
    }

    /// <summary>
    /// The id, the flag and the cached league table change in one commit. The table belongs to the
    /// former account, and GetLeagueData could otherwise still show it to the new one.
    /// </summary>
    private void SetAccount(string userId) =>
        SaveController.Commit(() =>
        {
            GameState.Instance.UserIdFromServer = userId;
            isRegisteredOnServer = userId != GameState.Unregistered;
            ServerCommunicationCache.DeleteCachedResponse(RequestType.LoadLeagueData, RequestMethodeType.Get);
        });

    private void HandleRefusal(ServerResponseData reply, int code, RequestType type)
    {
        if (code == Forbidden)
        {
            DebugController.LogWarning("ServerCommunicationController | Response: 403 - Reset Login");
            // Strikes off the account before registering, so that AuthKey is null and the new
            // registration doesn't carry the refused key.
            SetAccount(GameState.Unregistered);
            // only once, or a server that refuses every key would be asked without end
            if (!hasRegisteredAgain)
                Register("");
            hasRegisteredAgain = true;
        }
        else if (code == NotFound)
        {
            DebugController.LogWarning("ServerCommunicationController | Response: 404 - Backend offline!");
            Balancing.Instance.isBackendServerOnline = false;
        }
        DebugController.LogWarning($"ServerCommunicationController | Response: message: [{code}] {reply.Message}");
        OnServerRequestFailed?.Invoke(type, code);
    }

    private void HandleRegistration(JSONObject? user, long code)
    {
        // The default of -1 marks a missing id, so 0 is a valid one. A user without a usable id,
        // or a code of 400 or more, counts as a failure; a lower code without a user raises
        // neither event.
        if (user?.GetInt("id", -1) is >= 0 and var id)
        {
            TakeName(user);
            AcceptRegistration($"{id}");
        }
        else if (user is not null || code >= BadRequest)
            OnPlayerRegisteredFailed?.Invoke(Balancing.Instance.isBackendServerOnline);
    }

    private void HandleUpdate(JSONObject? data, long code)
    {
        // Send has already removed this request from the open ones, so this asks about other
        // updates. If the reply to name A arrives while an update to B is open, A is not taken
        // over and newName stays B.
        bool isLast = !IsWaitingFor(RequestType.UserUpdate);
        if (isLast)
            newName = "";
        if (data is null)
        {
            // Can only clear the flag. After a 500 the id is kept, but requests that need an
            // account stop until the flag is set again.
            isRegisteredOnServer &= code != ServerError;
            if (code == BadRequest)
                OnPlayerUpdateFailed?.Invoke();
            return;
        }
        SendFriends();
        // a later update may carry a newer name
        if (isLast)
            TakeName(data["user"]);
        OnPlayerUpdated?.Invoke();

        // once for each change, or a server that ignores it would be asked without end
        var profile = (Player.Instance.PlayerName, Level.PlayerLevel, Level.PrestigeLevel);
        if (profile != profileAtLastFetch && LeagueDataController.Instance.IsPlayerRowOutdated())
        {
            // Noted before the fetch, so the update that its reply may cause finds the same
            // profile here and stops.
            profileAtLastFetch = profile;
            GetLeagueData(true);
        }
    }

    private void HandleLeague(JSONObject data)
    {
        var league = LeagueDataController.Instance;
        // Parsed first, so that the check below judges the new table. If an update is already
        // open, HandleUpdate makes the same check when its reply comes.
        league.ParseLeagueData(data, fromServer: true);
        if (league.IsPlayerRowOutdated() && !IsWaitingFor(RequestType.UserUpdate))
            UpdateUser("");
    }
}
