/*
 * Finds out which channel brought the player and reports it. Registration or a known device id
 * leads to StartAttributionService, which runs once and hands the service a callback. The callback
 * only parks its result; Frame picks it up and passes it to StartAttribution, which sorts it by
 * network name into a channel. Channel and tracker are written to the preferences only while their
 * keys are missing, so the first one wins over later ones.
 */
namespace Marchwyn.Services;

/// <summary>Starts the attribution service for a registered player, and keeps the channel that brought him.</summary>
public sealed class AttributionController : Component
{
    private const string NetworkKey = "CurrentNetworkGroup";
    private const string TrackerKey = "AttributionTracker";
    private const string VelouraUserKey = "IsPlayerVelouraUser";
    private const string VelouraRewardKey = "IsVelouraUserRewarded";
    private const string TutorialStartedKey = "TutorialStarted";
    private const string Unknown = "unknown";

    public static event Action? OnAttributionStarted;

    private bool attributionStarted;
    /// <summary>
    /// Both fields cross from the service's thread to Frame, hence volatile.
    /// </summary>
    private volatile bool isAttributionChanged;
    private volatile InstallAttribution? currentAttribution;

    public static AttributionController Instance { get; private set; }

    /// <summary>
    /// The default's Start ignores its callback, so with it no attribution comes from the service.
    /// </summary>
    public static IAttributionService Service { get; set; } = new AnalyticsAttributionService();

    /// <summary>The game's token at the service.</summary>
    public string AppToken { get; set; } = "";

    /// <summary>The social network, as the service writes it in the names of install campaigns.</summary>
    public string SocialNetworkName { get; set; } = "Social";

    /// <summary>The tracker of an influencer whose friends every player gets.</summary>
    public string CheckInfluencer { get; set; } = "";

    /// <summary>The channel that brought the player; empty if it is unknown.</summary>
    public string CurrentNetwork => Preferences.GetText(NetworkKey);

    /// <summary>The campaign that brought the player; empty if it is unknown.</summary>
    public string CurrentTracker => Preferences.GetText(TrackerKey);

    /// <summary>The install came from the partner app.</summary>
    public bool IsPlayerVelouraUser => Preferences.GetInt(VelouraUserKey) == 1;

    public bool IsVelouraUserRewarded => Preferences.GetInt(VelouraRewardKey) == 1;

    /// <summary>An event's token is its name, unless the settings give another.</summary>
    public void TrackEvent(string eventName)
    {
        if (Service.IsAvailable)
            Service.TrackEvent(ServiceSettings.Current.AttributionTokens.GetValueOrDefault(eventName, eventName));
    }

    public void StartAttributionService()
    {
        if (attributionStarted)
            return;
        // Set before anything else runs, so that a handler of OnAttributionStarted or a second
        // device id event cannot start it twice.
        attributionStarted = true;
        if (Service.IsAvailable)
            Service.Start(AppToken, AnalyticsController.Instance.IsTestDevice(), AttributionChangedDelegate);
        SafeCall.Raise(this, OnAttributionStarted);
        // The step is tested first, so the key is written only for a player still at step 0, and
        // its presence keeps later sessions from sending the event again.
        if (TutorialController.Instance.CurrentTutorialStep == 0 && WriteOnce(TutorialStartedKey, 1))
            TrackEvent("TutorialStarted");
        LogAppLoaded();
    }

    /// <summary>The service's callback, on any thread. The attribution is applied in the next frame.</summary>
    public void AttributionChangedDelegate(InstallAttribution? attribution)
    {
        // The value goes in before the flag; the other way round, Frame could see the flag and
        // still read the old attribution.
        currentAttribution = attribution;
        isAttributionChanged = true;
    }

    /// <summary>
    /// Applies a received attribution. The tests are case-sensitive and their order counts: a
    /// network whose name holds both "Install" and "Share" is a campaign install. A null
    /// attribution goes on as an empty one.
    /// </summary>
    public void StartAttribution(InstallAttribution? attribution)
    {
        if (attribution is { TrackerToken.Length: > 0 })
            SetAttributionTracker(attribution.TrackerToken);
        attribution ??= new InstallAttribution("");
        string network = attribution.Network;
        if (network.Contains("Veloura"))
            HandleVelouraInstall(isIncentive: !network.Contains("NonIncentive"));
        else if (network.Contains("Install"))
            HandleCampaignInstall(network);
        else if (network.Contains("Share"))
            HandleSharedInstall(attribution);
        else
            SetCurrentCurrentNetworkAndSetUser(GetGroup(attribution));
    }

    public void SetAttributionTracker(string trackerToken) => WriteOnce(TrackerKey, trackerToken);

    /// <summary>Only the first group is stored; every one is reported.</summary>
    public void SetCurrentCurrentNetworkAndSetUser(string currentNetwork)
    {
        if (WriteOnce(NetworkKey, currentNetwork))
            DebugController.Log("Install channel: " + currentNetwork);
        AnalyticsController.Instance.LogAnalyticsEvent(
            "installAttribution",
            new() { ["acquisitionChannel"] = currentNetwork }
        );
    }

    public void SetPlayerAsVelouraUser() => SaveController.Commit(static () => Preferences.Set(VelouraUserKey, 1));

    [PublicAPI]
    public void SendVelouraRewardRequest()
    {
        // Without the server neither the event nor the mark is made, so a later call can try
        // again.
        if (!GameServer.IsReachable)
            return;
        TrackEvent("VelouraReward");
        SaveController.Commit(static () => Preferences.Set(VelouraRewardKey, 1));
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        ServerCommunicationController.OnPlayerRegistered += HandleOnPlayerRegistered;
        GameState.OnDeviceIdFetched += HandleOnDeviceIdKnown;
        GameState.OnSavedDeviceIdLoaded += HandleOnDeviceIdKnown;
        // by then the tuning file, which names the friends, has arrived
        SaveController.OnSaveGameLoaded += AddInfluencerFriends;
    }

    protected override void Disabled()
    {
        ServerCommunicationController.OnPlayerRegistered -= HandleOnPlayerRegistered;
        GameState.OnDeviceIdFetched -= HandleOnDeviceIdKnown;
        GameState.OnSavedDeviceIdLoaded -= HandleOnDeviceIdKnown;
        SaveController.OnSaveGameLoaded -= AddInfluencerFriends;
    }

    protected override void Frame()
    {
        if (!isAttributionChanged)
            return;
        // Cleared before the value is read: a callback that comes in between raises the flag again
        // and is handled in the next frame, not lost.
        isAttributionChanged = false;
        StartAttribution(currentAttribution);
    }

    /// <summary>Returns whether the key was new.</summary>
    private static bool WriteOnce(string key, JSONObject? value)
    {
        // A key that exists wins whatever its value, and a null value leaves the key free for a
        // later call.
        if (value is null || Preferences.Has(key))
            return false;
        SaveController.Commit(() => Preferences.Set(key, value));
        return true;
    }

    /// <summary>
    /// The first match decides: "Google Organic" gives "organic", not "adwords". An influencer
    /// network without a creative reaches the last arm and keeps its own name.
    /// </summary>
    private static string GetGroup(InstallAttribution attribution) =>
        attribution.Network switch
        {
            "" => Unknown,
            var network when network.Contains("Organic") => "organic",
            var network when network.Contains("Google") => "adwords",
            var network when network.Contains("Influencer") && attribution.Creative.Length > 0 => attribution.Creative,
            var network => network,
        };

    private static void LogAppLoaded()
    {
        var parameters = new Dictionary<string, object>
        {
            ["playerName"] = Player.Instance.PlayerName,
            ["userIDFromServer"] = GameState.Instance.UserIdFromServer,
            // a desktop has no advertising id, and its own ids stay on the device
            ["adid"] = Multiplayer.Client.LocalPlayer.UserId,
            ["platform"] = AnalyticsController.Platform,
        };
        if (Service.CountryCode.Length > 0)
            parameters["countryCode"] = Service.CountryCode;
        AnalyticsController.Instance.LogAnalyticsEvent("appLoaded", parameters);
    }

    private void HandleVelouraInstall(bool isIncentive)
    {
        SetCurrentCurrentNetworkAndSetUser(isIncentive ? "veloura" : "veloura_nonIncentive");
        if (isIncentive)
            SetPlayerAsVelouraUser();
    }

    private void HandleCampaignInstall(string network)
    {
        // Contains is true for an empty string, so without the length test an unset name would
        // claim each campaign. A campaign of neither network stores and reports no channel.
        if (SocialNetworkName.Length > 0 && network.Contains(SocialNetworkName))
            SetCurrentCurrentNetworkAndSetUser("install_social");
        else if (network.Contains("Instagram"))
            SetCurrentCurrentNetworkAndSetUser("install_instagram");
    }

    private void HandleSharedInstall(InstallAttribution attribution)
    {
        SetCurrentCurrentNetworkAndSetUser(attribution.Network);
        // CurrentNetwork is read after the write above and returns the stored channel, which is an
        // earlier one if the player already had it. An empty or unknown label names no invite to
        // accept.
        if (attribution.ClickLabel is not ("" or Unknown))
            ServerCommunicationController.Instance.AcceptShareInvite(attribution.ClickLabel, CurrentNetwork);
        PushNotificationController.Instance.SendTag("InstallFrom", attribution.Network);
    }

    private void AddInfluencerFriends()
    {
        if (CheckInfluencer.Length == 0 || !FriendsController.Instance.Exists())
            return;
        foreach (var entry in Balancing.Instance.TrackerFriends)
        {
            // Several entries may name the same tracker, so the loop goes on after a match and
            // searches once per matching entry.
            if (entry.InfluencerTracker != CheckInfluencer)
                continue;
            foreach (var friend in entry.Friends)
                FriendsController.Instance.AddFriend(friend);
            FriendsController.Instance.SearchFriends(true);
        }
    }

    private void HandleOnPlayerRegistered(string userIdFromServer) => StartAttributionService();

    private void HandleOnDeviceIdKnown(string deviceId)
    {
        // An unregistered player is left to HandleOnPlayerRegistered; if both events come, the
        // flag in StartAttributionService lets only one through.
        if (ServerCommunicationController.Instance.IsRegisteredOnServer)
            StartAttributionService();
    }
}
