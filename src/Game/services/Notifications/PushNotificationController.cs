/*
 * Connects the game to the push service and keeps the service's tags about the player current.
 * StartInit starts the service once; until then StartedService is null and registrations, id
 * requests and tags are dropped. Loading a save sends the tutorial tag and renews the
 * registration, while currency gains and cancelled games send the highest band or milestone
 * reached. Service ids come back through IdsAvailable, which saves the user id and updates the
 * device at the backend.
 */
namespace Marchwyn.Services;

/// <summary>Starts the push service, registers the device, and describes the player to it through tags.</summary>
public sealed partial class PushNotificationController : Component
{
    private const float DistancePerKilometre = 1000;

    public static PushNotificationController Instance { get; private set; }

    public static IPushService? Service { get; set; }

    /// <summary>The game's id at the service.</summary>
    public string AppId { get; set; } = "";

    /// <summary>The push service has started. Without one this stays false, and tags go nowhere.</summary>
    public bool IsPushServiceInit { get; private set; }

    /// <summary>
    /// The gate for calls that need a running service: null until StartInit has set
    /// IsPushServiceInit.
    /// </summary>
    private IPushService? StartedService => IsPushServiceInit ? Service : null;

    public void StartInit()
    {
        // Repeated calls do nothing once the service runs. A call that finds no available service
        // changes nothing, so it can be repeated later.
        if (IsPushServiceInit || Service is not { IsAvailable: true } service)
            return;
        service.Start(AppId, HandleNotificationOpened);
        // Must be set before the tutorial tag is sent, since SendTag goes through StartedService.
        // If the save is not loaded yet, HandleOnSaveGameLoaded sends the tag instead.
        IsPushServiceInit = true;
        // the tutorial's step is known only once the save is loaded
        if (SaveController.Instance.SavegameLoaded)
            SendTutorialTag();
    }

    public void RegisterForPushNotifications() => StartedService?.Register();

    public void CheckPushServiceIds() => StartedService?.RequestIds(IdsAvailable);

    /// <summary>The backend gets the platform's token, not the one of the service.</summary>
    public void IdsAvailable(string userID, string pushToken)
    {
        GameState.Instance.PushNotificationID = userID;
        SaveController.RequestSave();
        ServerCommunicationController.Instance.UpdateDevice(RemoteNotificationController.Instance.PushToken);
    }

    public void SendTag(string tag, string value) => StartedService?.SendTag(tag, value);

    public void DeleteTag(string tag) => StartedService?.DeleteTag(tag);

    /// <summary>
    /// Goes to analytics and not through StartedService, so it also reports when no push service
    /// runs.
    /// </summary>
    internal static void ReportRegistration(bool isRegistered) =>
        AnalyticsController.Instance.SetUserProperty("NotificationRegistered", isRegistered ? "Yes" : "No");

    protected override void Created() => Instance = this;

    protected override void Started() => StartInit();

    protected override void Enabled()
    {
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        CurrencyGold.OnPlayerGoldChanged += HandleOnPlayerGoldChanged;
        CurrencyGlobe.OnPlayerGlobesChanged += HandleOnPlayerGlobesChanged;
        CurrencyRuby.OnPlayerRubiesChanged += HandleOnPlayerRubiesChanged;
        GameController.OnCancelGame += HandleOnCancelGame;
    }

    /// <summary>
    /// Every subscription made in Enabled needs its counterpart here; otherwise a handler would run
    /// twice per event after the component is disabled and enabled again.
    /// </summary>
    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
        CurrencyGold.OnPlayerGoldChanged -= HandleOnPlayerGoldChanged;
        CurrencyGlobe.OnPlayerGlobesChanged -= HandleOnPlayerGlobesChanged;
        CurrencyRuby.OnPlayerRubiesChanged -= HandleOnPlayerRubiesChanged;
        GameController.OnCancelGame -= HandleOnCancelGame;
    }

    private void SendTutorialTag()
    {
        if (!TutorialController.Instance.IsInTutorial)
            SendTag("Tutorial", "Finished");
    }

    /// <summary>Sends which of three bands the balance has risen into; the upper two begin at the given amounts.</summary>
    private void SendBalanceTag(string tag, int total, bool isIncrease, int middle, int high)
    {
        // A fall in the balance sends nothing, so the tag keeps the band of the last gain. Gold
        // that rises to 2100 and is spent down to 500 stays at "2000+" until the next gain.
        if (!IsPushServiceInit || !isIncrease || total <= 0)
            return;
        // For gold, with 1000 and 2000 as limits, 999 gives "1-999", 1000 gives "1000-1999" and
        // 2000 gives "2000+".
        SendTag(
            tag,
            total >= high ? $"{high}+"
                : total >= middle ? $"{middle}-{high - 1}"
                : $"1-{middle - 1}"
        );
    }

    private void SendMilestoneTag(string tag, List<int> thresholds, double value)
    {
        // Takes the last entry in list order that does not exceed the value, so the thresholds
        // must ascend for it to be the highest. With 10, 50 and 100, a value of 70 sends "50".
        // Below the first threshold the default 0 fails the test and nothing is sent.
        if (thresholds.LastOrDefault(threshold => threshold <= value) is > 0 and var reached)
            SendTag(tag, $"{reached}");
    }

    private void HandleOnSaveGameLoaded()
    {
        SendTutorialTag();
        bool isRegistered =
            RemoteNotificationController.Instance.PushToken.Length > 0
            && OptionController.Instance.IsNotificationActivate;
        // Registers only with a token already known and the switch on. The same condition is
        // reported to analytics, whether or not the push service has started.
        if (isRegistered)
            RegisterForPushNotifications();
        ReportRegistration(isRegistered);
    }

    private void HandleOnPlayerGoldChanged(int total, int amount, bool isIncrease) =>
        SendBalanceTag("GoldReached", total, isIncrease, middle: 1000, high: 2000);

    private void HandleOnPlayerGlobesChanged(int total, int amount, bool isIncrease) =>
        SendBalanceTag("GlobesReached", total, isIncrease, middle: 5, high: 10);

    private void HandleOnPlayerRubiesChanged(int total, int amount, bool isIncrease) =>
        SendBalanceTag("RubiesReached", total, isIncrease, middle: 10, high: 50);

    private void HandleOnCancelGame(bool forceCancel, bool skipWaitingTime)
    {
        if (!IsPushServiceInit)
            return;
        var stats = PlayerStats.Instance;
        var tuning = Balancing.Instance;
        SendMilestoneTag("BurnedCalories", tuning.BurnedCaloriesCountsForAchievement, stats.BurnedCalories);
        // A distance of 2500 becomes 2.5 and is compared with thresholds in kilometres; anything
        // below 1000 sends nothing.
        if (stats.TotalDistanceWalked / DistancePerKilometre is >= 1 and var kilometres)
            SendMilestoneTag("TotalDistanceWalked", tuning.TotalDistanceWalkedKmForAchievement, kilometres);
    }
}
