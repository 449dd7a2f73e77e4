namespace Marchwyn.Profile;

/// <summary>The client of the backend, which stores players, friends and leagues: its state and its transport.</summary>
public sealed partial class ServerCommunicationController : Component
{
    private const string RegisteredField = "isRegisteredOnServer";
    private const string ApiVersion = "1.0.0";

    /// <summary>Ten times the longest league table. Any server may answer, and the reply is parsed within a frame.</summary>
    private const int MaxReplyBytes = 1 << 20;

    private readonly List<RequestType> openRequests = [];
    private ServerCommunicationLog? requestLog;
    private bool isRegisteredOnServer;

    public static ServerCommunicationController Instance { get; private set; }

    public static string RecordKey => BackendAddress.GetKey("ServerCommunicationData");

    /// <summary>Debug builds list their requests, and write the list when the game quits.</summary>
    public bool EnableLogging { get; set; }

    /// <summary>The player has an account at this backend. The flag alone may come from another device's save.</summary>
    public bool IsRegisteredOnServer =>
        isRegisteredOnServer && GameState.Instance.UserIdFromServer != GameState.Unregistered;

    /// <summary>There is a backend, and it has not been switched off. It may still be out of reach.</summary>
    public bool IsBackendOn => IsEnabled && Balancing.Instance.isBackendServerOnline && GetServerURL().Length > 0;

    private string? AuthKey =>
        IsRegisteredOnServer && GameState.Instance is { UserIdFromServer: not ("" or "-1") } account
            ? $"auth-{account.UserIdFromServer}-{account.Password}"
            : null;

    private bool CanSend => IsBackendOn && GameServer.IsReachable;

    public string GetServerURL() => BackendAddress.Url;

    /// <summary>Such a request is under way. One that could not be sent never is.</summary>
    public bool IsWaitingFor(RequestType requestType) =>
        openRequests.Contains(requestType) || (requestType == RequestType.LoadLeagueData && isLeagueQueued);

    public void GetRequest(string urlpart, RequestType requestType) =>
        Start(GetRequestFullURL(GetServerURL() + urlpart, requestType));

    public IEnumerator<Wait> GetRequestFullURL(string url, RequestType requestType) =>
        Send(WebRequest.Get(url), url, requestType, RequestMethodeType.Get);

    public void PostRequest(string urlpart, RequestType requestType) =>
        Start(PostRequest(urlpart, new WebForm().Add("dummyData", -1), requestType));

    public IEnumerator<Wait> PostRequest(string urlpart, WebForm form, RequestType requestType) =>
        Send(WebRequest.Post(GetServerURL() + urlpart, form), GetServerURL(), requestType, RequestMethodeType.Post);

    public IEnumerator<Wait> PutRequest(string urlpart, WebForm form, RequestType requestType) =>
        Send(
            WebRequest.Put(GetServerURL() + urlpart, form.ToBytes()),
            GetServerURL(),
            requestType,
            RequestMethodeType.Put
        );

    public IEnumerator<Wait> DeleteRequest(string urlpart, RequestType requestType) =>
        Send(WebRequest.Delete(GetServerURL() + urlpart), GetServerURL(), requestType, RequestMethodeType.Delete);

    public void SetHeaderData(WebRequest request)
    {
        request
            .SetHeader("x-mw-platform", System.Environment.OSVersion.Platform.ToString())
            .SetHeader("x-mw-api-version", ApiVersion)
            .SetHeader("x-mw-app-version", Helpers.GetBundleVersion());
        if (AuthKey is { } key)
            request.SetHeader("auth-key", key);
    }

    public JSONObject SaveValues()
    {
        var record = new JSONObject { [RegisteredField] = isRegisteredOnServer };
        Preferences.SetRecord(RecordKey, record);
        return record;
    }

    public void LoadValues(JSONObject? jsonData)
    {
        if ((jsonData ?? JSONObject.Parse(Preferences.GetText(RecordKey))) is { } record)
            isRegisteredOnServer = record.GetBool(RegisteredField);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;

    protected override void Disabled() => SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;

    protected override void Started() => requestLog = EnableLogging && DebugController.Verbose ? new() : null;

    protected override void Quitting() => requestLog?.Export();

    /// <summary>
    /// The server acts on what this device must remember, such as a password or booking, or the reply brings something
    /// to keep.
    /// </summary>
    private static bool HandsSomethingOver(RequestType type) =>
        type
            is RequestType.UserRegister
                or RequestType.UserUpdate
                or RequestType.LeagueScore
                or RequestType.LoadLeagueData
                or RequestType.FinishedOffers
                or RequestType.EnterCompetition;

    private void Start(IEnumerator<Wait> request)
    {
        if (CanSend)
            StartRoutine(request);
    }

    /// <param name="onAnswered">Runs after a success has been handled.</param>
    private IEnumerator<Wait> Send(
        WebRequest request,
        string url,
        RequestType type,
        RequestMethodeType method,
        Action? onAnswered = null
    )
    {
        if (!CanSend)
            yield break;
        requestLog?.Add(type, method);
        openRequests.Add(type);
        request.MaxResponseBytes = MaxReplyBytes;
        // the backend must not act on what this device could still lose: while the disk is full, such a request waits
        if (HandsSomethingOver(type))
            yield return Wait.Until(static () => Preferences.IsSaved);
        string? key = AuthKey;
        // the key goes to no other server
        if (url.StartsWith(GetServerURL(), StringComparison.Ordinal))
            SetHeaderData(request);
        yield return Wait.For(request.Send());
        openRequests.Remove(type);

        string outcome = request.Error is { } error ? "Error: " + error : "returned responseCode " + request.StatusCode;
        DebugController.Log(
            $"ServerCommunicationController | {method}-Request '{type}' {(request.StatusCode == Ok ? "successful!" : outcome)}"
        );
        // the refusal of a key that has been replaced meanwhile says nothing about the new one
        if (request.StatusCode != Forbidden || key == AuthKey)
            Receive(request, type, method, onAnswered);
    }

    private void Receive(WebRequest request, RequestType type, RequestMethodeType method, Action? onAnswered)
    {
        if (method == RequestMethodeType.Delete)
        {
            if (request.StatusCode == Ok)
                GetFriends();
            return;
        }
        var reply = ServerResponseParser.ParseServerResponse(request.Text);
        if (reply.JsonData is not null || request.StatusCode >= BadRequest)
            ServerCommunicationCache.AddOrUpdateCachedServerResponse(reply, request.StatusCode, type, method);
        DoResponseActions(reply, request.StatusCode, type);
        if (reply.JsonData is not null && request.StatusCode == Ok)
            onAnswered?.Invoke();
    }

    // not at the start: only the downloaded tuning file says where the backend is
    private void HandleOnSaveGameLoaded()
    {
        GetBalancingData();
        SendPendingScore();
    }
}
