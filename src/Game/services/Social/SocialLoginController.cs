namespace Marchwyn.Services;

/// <summary>
/// Connects the player's account at a login provider, and rewards the first login. The rooms keep their own identity:
/// they only learn the account's id and picture, as player properties.
/// </summary>
public sealed class SocialLoginController : Component
{
    private const string RewardKey = "HasSocialLoginReward";
    private const string UserDataEvent = "socialLogin";
    private const int FriendsLimit = 100;
    private const float LoginTimeoutSeconds = 120;
    private const float RequestTimeoutSeconds = 10;

    private static readonly string[] ReadPermissions = ["public_profile", "user_friends"];
    private static readonly Reward DefaultReward = new(RewardType.Gold, 1000, "");

    public delegate void OnFriendsLoadedHandler();

    /// <summary>The provider's friends were merged into the <see cref="FriendsController"/>.</summary>
    public static event OnFriendsLoadedHandler? OnFriendsLoaded;

    public static event Action? OnSocialLoginComplete;
    public static event Action? OnLoginStarted;

    /// <summary>Tells whether the player cancelled the login; otherwise it was refused or took too long.</summary>
    public static event Action<bool>? OnLoginFailed;

    public static event Action? OnLoggedOut;

    private CancellationTokenSource? loginCancellation;
    private bool loadedFriendsAfterSocialLogin;

    public static SocialLoginController Instance { get; private set; }

    /// <summary>Supplied by the program that has a desktop.</summary>
    public static ISocialLoginService? Service { get; set; }

    /// <summary>Whether a login provider is configured.</summary>
    public bool IsAvailable => Service is { IsAvailable: true };
    public bool IsLoggedInSocial => Service is { IsAvailable: true, IsLoggedIn: true };
    public bool IsTryingToConnectToSocial => loginCancellation is not null;
    public bool HasReceiveLoginReward => Preferences.Has(RewardKey);
    public bool CanInvite => Service is { IsAvailable: true, CanInvite: true };

    /// <summary>Null until the user's data has arrived, and after a logout.</summary>
    public SocialUser? User { get; private set; }

    /// <summary>Keeps its value after a logout.</summary>
    public string SocialId { get; private set; } = "";
    public string SocialName => User?.Name ?? "";
    public string OwnPictureUrl => GetPictureUrl(User?.Id ?? "");

    /// <summary>The provider's last list of friends, in its order and with their first names.</summary>
    public List<PlayerData> Friends { get; } = [];

    /// <summary>
    /// The picture that a player of the room has published. Without a provider it is empty, because loading it would
    /// contact a host that the player has not chosen. Plain http is refused: a stranger could aim it at the devices of
    /// the player's own network.
    /// </summary>
    public static string GetPictureUrl(RoomPlayer player) =>
        Service is { IsAvailable: true }
        && player.Properties.Get<string>(PlayerPropertyKeys.AvatarUrl) is { } url
        && url.StartsWith("https://", StringComparison.OrdinalIgnoreCase)
            ? url
            : "";

    /// <summary>Empty without an id or a source of pictures, which gives the default avatar.</summary>
    public string GetPictureUrl(string socialId)
    {
        if (User is { PictureUrl.Length: > 0 } user && user.Id == socialId)
            return user.PictureUrl;
        string endpoint = ServiceSettings.Current.LoginPictureUrl;
        return endpoint.Length == 0 || socialId.Length == 0
            ? ""
            : WebLinks.Extend(endpoint, "width=200&height=200", $"/{Uri.EscapeDataString(socialId)}/picture");
    }

    public void Login()
    {
        if (Service is not { IsAvailable: true, IsLoggedIn: false } service)
            return;
        // a popup may have replaced the spinner of an earlier attempt
        AbortRequests();
        MainUIController.Instance.SetWaitingSpinner(true, WaitingForType.ServerData);
        MainUIController.Instance.WaitingSpinner.AllowCancel("SocialLogin.Waiting", CancelLogin);
        loginCancellation = new CancellationTokenSource();
        SafeCall.Raise(this, OnLoginStarted);
        var login = service.LoginAsync(ReadPermissions, loginCancellation.Token);
        StartRoutine(
            Await(login, "login", LoginTimeoutSeconds, _ => OnLoginWithReadPermissionsComplete(isCancelled: false))
        );
    }

    public void CancelLogin()
    {
        if (IsTryingToConnectToSocial)
            OnLoginWithReadPermissionsComplete(isCancelled: true);
    }

    public void Logout()
    {
        AbortRequests();
        HideSpinner();
        Service?.Logout();
        User = null;
        Friends.Clear();
        ServerCommunicationController.Instance.UpdateUser("");
        SafeCall.Raise(this, OnLoggedOut);
    }

    public void LoadFriendList()
    {
        if (Service is { IsAvailable: true, IsLoggedIn: true } service)
            Request(service.LoadFriendsAsync(FriendsLimit), "friends", HandleOnFriendsDataLoaded);
    }

    /// <summary>Runs after each list of friends. Has no effect: the rooms report a friend when he is met.</summary>
    public void RefreshFriendList() { }

    public void ShowAppInvite(string appLink, string previewImageUrl) =>
        Service?.ShowAppInvite(appLink, previewImageUrl);

    /// <summary>Goes online if the game is not, but leaves a match and the search for one alone.</summary>
    public void ConnectToNetwork()
    {
        DebugController.Log("id: " + SocialId);
        if (
            !Multiplayer.Client.IsInRoom
            && MainUIController.Instance.CurrentGameScreen is GameScreen.MainScreen or GameScreen.Settings
        )
            NetworkController.Instance.ConnectToNetwork(false);
    }

    public void GiveSocialLoginReward()
    {
        if (!IsLoggedInSocial || HasReceiveLoginReward)
            return;
        var reward = Balancing.Instance.SocialConnectOneTimeReward is { RewardValue: > 0 } tuned
            ? tuned
            : DefaultReward;
        bool isRedirected = !TutorialController.Instance.IsInTutorial;
        SaveController.Commit(() =>
        {
            DailyRewardController.GiveUserReward(reward.RewardType, reward.RewardValue, isRedirected);
            Preferences.Set(RewardKey, 1);
        });
        AnalyticsController.Instance.LogAnalyticsTransaction(
            new TransactionEvent("social:login", "socialLogin", "AfterTutorial/Options").ReceivedCurrency(
                reward.RewardType.ToString(),
                TransactionEvent.Grind,
                reward.RewardValue
            )
        );
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => SaveController.OnSaveGameLoaded += OnSaveGameLoaded;

    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= OnSaveGameLoaded;
        AbortRequests();
    }

    protected override void AppPaused(bool paused)
    {
        if (IsAvailable)
            OnHideApp(!paused);
    }

    /// <summary>Tells on the main thread whether the task succeeded in time. A failure is one line in the log.</summary>
    private static IEnumerator<Wait> Await(Task task, string what, float timeoutSeconds, Action<bool> onEnded)
    {
        double deadline = Time.ExactReal + timeoutSeconds;
        yield return Wait.NextFrame;
        yield return Wait.Until(() => task.IsCompleted || Time.ExactReal >= deadline);
        if (!task.IsCompletedSuccessfully)
            Log.Info($"social {what} failed: {task.Exception?.InnerException?.Message ?? "no answer"}");
        onEnded(task.IsCompletedSuccessfully);
    }

    private void Request<T>(Task<T> request, string what, Action<T?> onAnswer)
        where T : class =>
        StartRoutine(
            Await(request, what, RequestTimeoutSeconds, hasAnswer => onAnswer(hasAnswer ? request.Result : null))
        );

    private void AbortRequests()
    {
        StopRoutines();
        loginCancellation?.Cancel();
        loginCancellation = null;
    }

    // the friends are also loaded on the way into a match, whose spinner must stay: only the login's can be cancelled
    private static void HideSpinner()
    {
        if (MainUIController.Instance.WaitingSpinner.CanCancel)
            MainUIController.Instance.SetWaitingSpinner(false, WaitingForType.None);
    }

    private static void OnHideApp(bool isGameShown) => DebugController.Log("Is game showing? " + isGameShown);

    private void RequestUserData()
    {
        if (Service is { IsAvailable: true, IsLoggedIn: true } service)
            Request(service.LoadUserAsync(), "user data", HandleOnUserDataRequestCompleteAction);
    }

    private void OnSaveGameLoaded()
    {
        // a login of an earlier run resumes only now, because its friends belong to the save
        if (User is null)
            RequestUserData();
        GiveSocialLoginReward();
    }

    private void OnLoginWithReadPermissionsComplete(bool isCancelled)
    {
        AbortRequests();
        if (isCancelled || !IsLoggedInSocial)
            HideSpinner();
        if (!IsLoggedInSocial)
        {
            SafeCall.Raise(this, OnLoginFailed, isCancelled);
            return;
        }
        RequestUserData();
        SafeCall.Raise(this, OnSocialLoginComplete);
        SaveController.Commit(() =>
        {
            QuestController.Instance.CheckQuests(QuestType.Connect, QuestTargetType.Social, 1);
            GiveSocialLoginReward();
        });
        loadedFriendsAfterSocialLogin = true;
    }

    private void HandleOnUserDataRequestCompleteAction(SocialUser? user)
    {
        HideSpinner();
        if (user is null)
            return;
        (User, SocialId) = (user, user.Id);
        LoadFriendList();
        ConnectToNetwork();
        AttributionController.Instance.TrackEvent(UserDataEvent);
    }

    private void HandleOnFriendsDataLoaded(IReadOnlyList<SocialUser>? friends)
    {
        HideSpinner();
        if (friends is null)
            return;
        Friends.Clear();
        foreach (var (id, name, firstName, pictureUrl) in friends)
        {
            Friends.Add(
                new PlayerData
                {
                    PlayerID = id,
                    PlayerName = firstName,
                    AvatarUrl = pictureUrl,
                }
            );
            FriendsController.Instance.AddFriendByCode(name, id, false, pictureUrl);
        }
        RefreshFriendList();
        SafeCall.Raise(this, OnFriendsLoaded, static handler => handler());
        if (loadedFriendsAfterSocialLogin)
            ServerCommunicationController.Instance.UpdateUser("");
        loadedFriendsAfterSocialLogin = false;
    }
}
