/*
 * Filters and forwards what the game reports, along two separate paths. LogAnalyticsEvent and
 * LogAnalyticsTransaction need an available Sink, while LogEvent and SetUserProperty only raise
 * static events; both paths ask CanTrack first. Created publishes Instance and starts the sink,
 * Enabled connects the game's events to their handlers and to the currency totals, and a pause
 * reports those totals, clears them and uploads. TrackingState is restored by LoadValues and
 * stored by SaveValues, so that the tutorial markers are not repeated.
 */
namespace Marchwyn.Services;

/// <summary>
/// The one place through which the game reports analytics. Service events and transactions go to the
/// <see cref="Sink"/>; the generic calls are hooks for a second service. In the tutorial only its own events pass.
/// </summary>
public sealed partial class AnalyticsController : Component
{
    /// <summary>
    /// Uploaded right after recording rather than at the next pause; the match is case-sensitive.
    /// </summary>
    private static readonly string[] UrgentEvents = ["tutorialStarted", "tutorialEnded", "tutorialIntroStarted"];

    /// <summary>Raised for a generic event that passed the gate. No service listens so far.</summary>
    public static event Action<string, IReadOnlyDictionary<string, object>?>? OnGenericEvent;

    /// <summary>Raised for a user property that passed the gate. No service listens so far.</summary>
    public static event Action<string, string>? OnUserPropertySet;

    public static AnalyticsController Instance { get; private set; }

    /// <summary>The host sets it before the start scene loads; null when there is no service.</summary>
    public static IAnalyticsSink? Sink { get; set; }

    /// <summary>The "platform" parameter of events.</summary>
    public static string Platform =>
        OperatingSystem.IsIOS() ? "IOS"
        : OperatingSystem.IsAndroid() ? "ANDROID"
        : "PC_CLIENT";

    public List<string> TestDeviceIds { get; set; } = [];
    public TrackingState TrackingState { get; private set; } = new();

    public void StartAnalyticsService() => Sink?.Start(Helpers.GetBundleVersion(), IsTestDevice());

    /// <summary>
    /// Created asks this already, when there may be no GameState yet; then Verbose alone decides.
    /// </summary>
    public bool IsTestDevice() =>
        DebugController.Verbose || (GameState.Instance.Exists() && TestDeviceIds.Contains(GameState.Instance.DeviceId));

    public bool IsTutorialEvent(string eventName) =>
        eventName.StartsWith("tutorial", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// The empty default is no tutorial event, so transactions and user properties, which pass no
    /// name, are held back during the tutorial. Without a TutorialController everything passes.
    /// </summary>
    public bool CanTrack(string eventName = "") =>
        !TutorialController.Instance.Exists()
        || !TutorialController.Instance.IsInTutorial
        || IsTutorialEvent(eventName);

    [PublicAPI]
    public bool CanTrack(TrackingState.Event trackingEvent) => CanTrack(trackingEvent.ToString());

    /// <summary>
    /// An event that finds no available sink or fails the gate is dropped, not queued for later.
    /// </summary>
    public void LogAnalyticsEvent(string eventName, Dictionary<string, object>? eventParams = null)
    {
        if (Sink is not { IsAvailable: true } || !CanTrack(eventName))
            return;
        var parameters = new JSONObject();
        foreach (var (name, value) in eventParams ?? [])
            parameters[name] = ToJson(value);
        Sink.Record(eventName, parameters);
        if (UrgentEvents.Contains(eventName))
            Sink.Upload();
    }

    public void LogAnalyticsTransaction(TransactionEvent transactionEvent)
    {
        if (Sink is { IsAvailable: true } && CanTrack())
            Sink.Record(TransactionEvent.EventName, transactionEvent.Serialize());
    }

    public void LogEvent(string eventName, Dictionary<string, object>? properties)
    {
        if (CanTrack(eventName))
            OnGenericEvent?.Invoke(eventName, properties);
    }

    public void LogEvent(string eventName)
    {
        // IsDefined compares case-sensitively: "TutorialStarted" takes the path that reports once,
        // "tutorialStarted" is sent as a plain event each time.
        if (Enum.IsDefined(typeof(TrackingState.Event), eventName))
            LogEvent(Enum.Parse<TrackingState.Event>(eventName));
        else
            LogEvent(eventName, null);
    }

    /// <summary>Reports a tutorial marker, unless it was reported before.</summary>
    public void LogEvent(TrackingState.Event trackingEvent)
    {
        bool isStart = trackingEvent == TrackingState.Event.TutorialStarted;
        if (isStart ? TrackingState.TutorialStartedSend : TrackingState.TutorialFinishedSend)
            return;
        // Only the flag of this marker is raised, and before the event goes out, so a listener
        // that logs the same marker again is stopped above. The flags outlast the session only
        // once SaveValues has run.
        TrackingState.TutorialStartedSend |= isStart;
        TrackingState.TutorialFinishedSend |= !isStart;
        LogEvent(trackingEvent.ToString(), null);
    }

    public void SetUserProperty(string property, string value)
    {
        if (CanTrack())
            OnUserPropertySet?.Invoke(property, value);
    }

    /// <summary>A hook that no service fills.</summary>
    [PublicAPI]
    public void SetOnceUserProperty(string property, string value) { }

    /// <summary>A hook that no service fills.</summary>
    public void SetUserID(string userId) { }

    public JSONObject SaveValues()
    {
        var record = TrackingState.Serialize();
        Preferences.SetRecord(TrackingState.Key, record);
        return record;
    }

    public void LoadValues(JSONObject? trackingStatsJson) => TrackingState = TrackingState.Parse(trackingStatsJson);

    protected override void Created()
    {
        Instance = this;
        StartAnalyticsService();
    }

    protected override void Started() => DeleteEconomyValues();

    protected override void Enabled()
    {
        Level.OnLevelUp += HandleOnLevelUp;
        Level.OnPrestigeUp += HandleOnPrestigeUp;
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        TimeController.OnServerTimeAvailable += HandleOnServerTimeAvailable;
        CurrencyGold.OnPlayerGoldChanged += goldFlow.Add;
        CurrencyRuby.OnPlayerRubiesChanged += rubiesFlow.Add;
        CurrencyGlobe.OnPlayerGlobesChanged += globesFlow.Add;
        QuestController.OnQuestComplete += HandleOnQuestComplete;
    }

    protected override void Disabled()
    {
        Level.OnLevelUp -= HandleOnLevelUp;
        Level.OnPrestigeUp -= HandleOnPrestigeUp;
        SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;
        TimeController.OnServerTimeAvailable -= HandleOnServerTimeAvailable;
        // Each goldFlow.Add creates a new delegate, but delegates with the same target and method
        // are equal, so the subscription from Enabled is found. This holds only while the field
        // keeps the same flow object.
        CurrencyGold.OnPlayerGoldChanged -= goldFlow.Add;
        CurrencyRuby.OnPlayerRubiesChanged -= rubiesFlow.Add;
        CurrencyGlobe.OnPlayerGlobesChanged -= globesFlow.Add;
        QuestController.OnQuestComplete -= HandleOnQuestComplete;
    }

    protected override void AppPaused(bool paused)
    {
        if (!paused)
            return;
        // The order matters: the totals are read before they are cleared, and the pause event is
        // recorded before the upload so that it can go with it.
        LogEcomomyIncreaseAndSink();
        DeleteEconomyValues();
        LogAnalyticsEvent("onApplicationPause");
        Sink?.Upload();
    }

    /// <summary>
    /// The totals since the last pause would otherwise be lost, as they live only in memory.
    /// </summary>
    protected override void Quitting() => LogEcomomyIncreaseAndSink();

    /// <summary>
    /// Integers are widened to long, and types without an arm of their own become their text. A
    /// null value is not allowed, since the last arm calls ToString on it.
    /// </summary>
    private static JSONObject? ToJson(object value) =>
        value switch
        {
            bool flag => flag,
            int or uint or long => Convert.ToInt64(value),
            float real => real,
            double real => real,
            _ => value.ToString(),
        };

    private void HandleOnQuestComplete(Quest quest) =>
        LogAnalyticsEvent("questCompleted", new() { ["questID"] = quest.ID });

    private void HandleOnLevelUp(int level) => LogLevelUp("NationLevel", level);

    /// <summary>
    /// The event carries no level, so it is read from Level, which must be updated before the event
    /// is raised.
    /// </summary>
    private void HandleOnPrestigeUp() => LogLevelUp("PrestigeLevel", Level.PrestigeLevel);

    private void LogLevelUp(string name, int level) =>
        LogAnalyticsEvent(
            "levelUp",
            new()
            {
                ["levelUpName"] = name,
                ["userLevel"] = level,
                ["userXP"] = Level.CurrentXp,
            }
        );
}
