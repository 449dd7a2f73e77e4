/*
 * Builds the backend's requests from the game's current state and starts them as routines, if the
 * backend is on and reachable. Callers get no result: the reply reaches DoResponseActions later.
 * Because requests overlap, openRequests, isLeagueQueued and newName record what is still
 * unanswered, so that one doesn't undo or overtake another. Requests for the league and for
 * finished offers also name the ids already saved, and forget them only after a successful reply.
 */
namespace Marchwyn.Profile;

/// <summary>The requests. Each returns at once; those that need an account do nothing without one.</summary>
public sealed partial class ServerCommunicationController
{
    private const string ApplicationId = "marchwyn";

    /// <summary>
    /// Covers the time before Send enters the league request in openRequests. It is set inside the
    /// routine, so a request that Start drops leaves it false.
    /// </summary>
    private bool isLeagueQueued;

    /// <summary>Sent with an update that is not answered yet. A later one must not bring back the old name.</summary>
    private string newName = "";

    private static string OwnPath => "users/" + Uri.EscapeDataString(GameState.Instance.UserIdFromServer);
    private static string PushPath => DebugController.Verbose ? "pushes?dev=1" : "pushes";
    private static string RoomsId => Multiplayer.Client.LocalPlayer.UserId;
    private static SocialLoginController Social => SocialLoginController.Instance;

    /// <summary>An empty name stands for the current one.</summary>
    public void Register(string playerName)
    {
        // Sends the stage and a newly generated password along with the name, so the account can
        // be created from this one request.
        var form = new WebForm()
            .Add("rooms_id", RoomsId)
            .Add("name", NameOrCurrent(playerName))
            .Add("password", GameState.Instance.GeneratePassword())
            .Add("social_id", Social.SocialId)
            // this machine's server may have lost the player, or never met him
            .Add("stage", LeagueDataController.Instance.CurrentPlayerStage)
            .Add("prestige_level", Level.PrestigeLevel)
            .AddUnlessEmpty("tracker", AttributionController.Instance.CurrentTracker);
        // Must not ask for an account, which is only now being made. Send holds the request until
        // the preferences are on the disk, or the backend could know a password that this device
        // then loses.
        Start(PostRequest("users", form, RequestType.UserRegister));
    }

    /// <summary>Sends the player's changed data; an empty name keeps the current one.</summary>
    public void UpdateUser(string playerName)
    {
        // PlayerName changes only with the reply. If a rename to B is followed by a level update
        // before that, the second form takes B from here instead of the old name.
        if (playerName.Length > 0)
            newName = playerName;
        // The locale is cut at the first hyphen, so "pt-BR" goes out as "pt".
        var form = new WebForm()
            .Add("rooms_id", RoomsId)
            .Add("locale", Texts.Language.Code.Split('-')[0])
            .AddUnlessEmpty("social_name", Social.SocialName)
            .Add("name", NameOrCurrent(playerName))
            .Add("password", GameState.Instance.Password)
            .Add("level", Level.PlayerLevel)
            .Add("prestige_level", LeagueDataController.Instance.ReportedPrestigeLevel)
            .Add("portrait", PlayerPortraits.Own)
            .AddUnlessEmpty("tracker", AttributionController.Instance.CurrentTracker);
        // an empty id takes the picture from the league; a login of an earlier run may not have brought its id yet
        if (Social.User is not null || !Social.IsLoggedInSocial)
            form.Add("social_id", Social.User?.Id ?? "");
        StartIfRegistered(PutRequest("user", form, RequestType.UserUpdate));
    }

    /// <summary>
    /// Shares its type with UpdateUser, so its reply runs through HandleUpdate, and a league
    /// request waits for it as well.
    /// </summary>
    public void UpdateUserEmail(string email) =>
        StartIfRegistered(PutRequest("user", new WebForm().Add("email", email), RequestType.UserUpdate));

    public void UpdateDevice(string pushToken)
    {
        string deviceType = Helpers.GetDeviceType();
        var form = new WebForm().Add("device_type", deviceType);
        // The device id goes under a field name that depends on the platform; on other platforms
        // it is left out.
        if (deviceType is "android" or "ios")
            form.Add(deviceType == "android" ? "gpsa" : "idfa", GameState.Instance.DeviceId);
        form.AddUnlessEmpty("push_token", pushToken)
            .Add("app", ApplicationId)
            .AddUnlessEmpty("push_id", GameState.Instance.PushNotificationID);
        StartIfRegistered(PutRequest(OwnPath + "/device", form, RequestType.DeviceUpdate));
    }

    public void GetBalancingData() => GetRequest("config", RequestType.BalancingValues);

    public void AddFriend(string friendId)
    {
        // This overload of PostRequest starts the request itself and returns nothing to pass to
        // StartIfRegistered, hence the check here.
        if (IsRegisteredOnServer)
            PostRequest($"users/{Uri.EscapeDataString(friendId)}/friendships", RequestType.FriendAdd);
    }

    public void AcceptFriend(string friendshipId) =>
        StartIfRegistered(
            PutRequest(
                $"friendships/{Uri.EscapeDataString(friendshipId)}?state=1",
                new WebForm().Add("state", 1),
                RequestType.FriendAccept
            )
        );

    /// <summary>
    /// Receive handles a deletion by itself: a 200 loads the friends again, and any other code ends
    /// there.
    /// </summary>
    public void DeleteFriend(string friendshipId) =>
        StartIfRegistered(DeleteRequest("friendships/" + Uri.EscapeDataString(friendshipId), RequestType.FriendDelete));

    public void GetFriends()
    {
        if (IsRegisteredOnServer)
            GetRequest(OwnPath + "/friendships", RequestType.FriendList);
    }

    /// <summary>
    /// The name is escaped so that it stays one value: "a&amp;b" goes out as "a%26b".
    /// </summary>
    public void GetUser(string username) =>
        GetRequest("/users?name=" + Uri.EscapeDataString(username), RequestType.UserFind);

    /// <summary>The points stay on the disk, and go out again with every league request, until they are booked.</summary>
    public void UpdateAutoLeagueScore(int scoreToAdd)
    {
        // Without an account or in a bot league the points are not stored for later, only a
        // warning is logged. Zero and negative points are ignored.
        if (!IsRegisteredOnServer)
            DebugController.LogWarning("#### UpdateAutoLeagueScore - is not registered on server");
        else if (LeagueDataController.Instance.IsBotLeagueActive)
            DebugController.LogWarning("#### UpdateAutoLeagueScore - bot league is active");
        else if (scoreToAdd > 0)
        {
            // If a booking of 300 is under way and 50 are added, the 50 wait in the game's
            // unbooked points until the 300 are confirmed.
            PendingScore.Add(scoreToAdd);
            SendPendingScore();
        }
    }

    public void GetLeagueData(bool forceUpdate)
    {
        if (!IsRegisteredOnServer)
            return;
        // Comes before the look at the cache, so unbooked points are sent again even if no new
        // table is needed, and a new request waits for them.
        SendPendingScore();
        var cached = ServerCommunicationCache.GetCachedServerResponse(
            RequestType.LoadLeagueData,
            RequestMethodeType.Get
        );
        if (!forceUpdate && cached is not null && cached.IsStillUpToDate())
        {
            DebugController.Log(
                $"Using cached ServerResponse for 'Get LoadLeagueData', valid for additional {cached.GetSecondsUntilOutdated():0}s"
            );
            // The cached reply takes the same path as a fresh one, but no saved ids are confirmed,
            // since the backend was not asked.
            DoResponseActions(cached.ResponseData, cached.ResponseCode, cached.RequestType);
        }
        else if (!isLeagueQueued)
        {
            DebugController.Log("No cached ServerResponse for GetLeagueData found or outdated, send new request!");
            // A further call while this one is queued adds nothing, because the queued request has
            // yet to be sent and will bring the newer table.
            Start(RequestLeague(forceUpdate ? "/league" : "/league?scoreUpdate=1"));
        }
    }

    public void EnterCompetition(string hashtag, uint value, int minutes)
    {
        var form = new WebForm().Add("type", hashtag).Add("value", value).Add("minutes", minutes);
        StartIfRegistered(PostRequest("competitions", form, RequestType.EnterCompetition));
    }

    /// <summary>One at a time, or an overtaken reply would bring a gift again that has just been named as saved.</summary>
    public void GetFinishedOffers()
    {
        if (!IsWaitingFor(RequestType.FinishedOffers))
            Fetch("offer/list", RequestType.FinishedOffers, PendingAcknowledgements.Gifts);
    }

    public void SendTransaction(string currency, int value, string type)
    {
        var form = new WebForm().Add("currency", currency).Add("value", value).Add("type", type);
        // Goes out without an account too, in which case it has no auth-key header.
        Start(PostRequest("transactions", form, RequestType.Transaction));
    }

    public void AcceptShareInvite(string userId, string network)
    {
        var form = new WebForm().Add("type", network);
        Start(PostRequest("invites/" + Uri.EscapeDataString(userId), form, RequestType.ShareInvite));
    }

    public void SendInvitePush(string friendID) =>
        SendPush(new WebForm().Add("friend_id", friendID), "marchwyn_match_invite_player", RequestType.InvitePushSent);

    public void SendSocialFriendsForPush(JSONObject friends) =>
        SendPush(new WebForm().Add("friends", friends.ToText()), "marchwyn_user_register", RequestType.SocialPushSent);

    public void SendFriends()
    {
        var ids = JSONObject.CreateArray(
            from friend in Social.Friends
            where friend.PlayerID != Social.SocialId
            select (JSONObject)friend.PlayerID
        );
        // Runs after each confirmed update; a player without friends other than himself sends no
        // push.
        if (ids.Count > 0)
            SendSocialFriendsForPush(ids);
    }

    // for the debug panel
    [PublicAPI]
    public void AddTestFriend() => AddFriend("TEST_1000");

    [PublicAPI]
    public void UpdateDeviceFakeId() => UpdateDevice("12345");

    /// <summary>
    /// The given name comes first, then one that is sent but unanswered, then the stored one.
    /// </summary>
    private string NameOrCurrent(string name) =>
        name.Length > 0 ? name
        : newName.Length > 0 ? newName
        : Player.Instance.PlayerNameComplete;

    /// <summary>
    /// A routine runs none of Send until it is started, so one that is dropped here never appears
    /// in openRequests.
    /// </summary>
    private void StartIfRegistered(IEnumerator<Wait> request)
    {
        if (IsRegisteredOnServer)
            Start(request);
    }

    private void SendPush(WebForm receivers, string key, RequestType type) =>
        Start(PostRequest(PushPath, receivers.Add("key", key).Add("isSocial", 1), type));

    private void SendPendingScore()
    {
        // A score of 0 means that nothing is under way. While a score request is open the booking
        // is not sent again; after a failure the next call repeats it with the same name.
        if (PendingScore.Current is not { Score: > 0 } pending || IsWaitingFor(RequestType.LeagueScore))
            return;
        var form = new WebForm().Add("score", pending.Score).Add("booking", pending.Booking);
        StartIfRegistered(PutRequest("score", form, RequestType.LeagueScore));
    }

    /// <summary>Waits for what changes the table, so that the reply is neither outdated nor overtaken.</summary>
    private IEnumerator<Wait> RequestLeague(string path)
    {
        // Set before the wait, so that other calls don't queue a second request meanwhile.
        isLeagueQueued = true;
        yield return Wait.Until(() =>
            !openRequests.Exists(static type =>
                type is RequestType.UserUpdate or RequestType.LeagueScore or RequestType.LoadLeagueData
            )
        );
        isLeagueQueued = false;
        // Asked again, because a 403 during the wait may have struck off the account.
        if (IsRegisteredOnServer)
            Fetch(path, RequestType.LoadLeagueData, PendingAcknowledgements.LeagueResults);
    }

    /// <summary>Asks for what the backend repeats until it is named as saved.</summary>
    private void Fetch(string path, RequestType type, PendingAcknowledgements saved)
    {
        // Fixed before sending: Confirm removes just these, and ids added while the request is
        // open stay for the next one. Of 130 ids, 100 are named now and 30 later.
        string[] ids = saved.Next;
        string url = GetServerURL() + path;
        // With the ids a and b, "offer/list" gets "?saved=a,b", while a path that already has a
        // query gets "&saved=a,b".
        if (ids.Length > 0)
            url += $"{(path.Contains('?') ? '&' : '?')}saved={string.Join(',', ids.Select(Uri.EscapeDataString))}";
        // Confirm runs only after a 200 with readable data has been handled; after a failure the
        // same ids are named again.
        Start(Send(WebRequest.Get(url), url, type, RequestMethodeType.Get, () => saved.Confirm(ids)));
    }
}
