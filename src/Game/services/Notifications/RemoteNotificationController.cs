/*
 * Switches notifications on and off and obtains the device's token for remote messages. Activate
 * asks the messaging service to register, and the answer arrives in
 * HandleActionCMDRegistrationResult, which stores the token and passes control on to
 * PushNotificationController. When attribution starts, and whenever the game resumes, the last
 * remote message is loaded, tracked and then forgotten. The token is kept through SaveValues and
 * LoadValues.
 */
namespace Marchwyn.Services;

/// <summary>The player's notification switch, and the device's registration for remote messages.</summary>
public sealed class RemoteNotificationController : Component
{
    public const string Key = "RemoteNotificationData";

    private const string TokenField = "pushToken";

    public static RemoteNotificationController Instance { get; private set; }

    public static ICloudMessagingService? Service { get; set; }

    /// <summary>Empty until a registration has succeeded.</summary>
    public string PushToken { get; private set; } = "";

    private static ICloudMessagingService? AvailableService => Service is { IsAvailable: true } ? Service : null;

    public void ChangedNotificationSettings(bool isNotificationActive)
    {
        if (isNotificationActive)
            Activate();
        else
            Deactivate();
        AttributionController.Instance.TrackEvent(isNotificationActive ? "NotificationsOn" : "NotificationsOff");
        // Reports the switch, not the outcome of the registration, which comes through a callback.
        PushNotificationController.ReportRegistration(isNotificationActive);
    }

    /// <summary>Without a service only local reminders are switched on.</summary>
    public void Activate()
    {
        AvailableService?.Register(HandleActionCMDRegistrationResult);
        AvailableService?.InitPushNotifications();
        SetOption(true);
    }

    /// <summary>The device stays registered.</summary>
    public void Deactivate() => SetOption(false);

    public void HandleActionCMDRegistrationResult(bool res)
    {
        // A failed registration leaves the earlier token and the switch as they are.
        if (!res || AvailableService is not { } service)
            return;
        PushToken = service.RegistrationId;
        SaveController.RequestSave();
        if (PushToken.Length > 0)
            SetOption(true);
        // PushToken must be set by now: the id request leads to IdsAvailable, which sends this
        // token to the backend. Both calls do nothing while the push service has not started.
        PushNotificationController.Instance.RegisterForPushNotifications();
        PushNotificationController.Instance.CheckPushServiceIds();
    }

    public void HandleOnAttributionStarted() => AvailableService?.LoadLastMessage(HandleOnMessageLoaded);

    public void HandleOnMessageLoaded(string lastMessage)
    {
        TrackRemoteNotification(lastMessage);
        // Without this the same message would be loaded and tracked again at the next resume.
        AvailableService?.ForgetLastMessage();
    }

    public void TrackRemoteNotification(string lastMessage)
    {
        if (lastMessage.Length > 0)
            AttributionController.Instance.TrackEvent("RemoteMessage");
    }

    public JSONObject SaveValues()
    {
        var record = new JSONObject { [TokenField] = PushToken };
        Preferences.SetRecord(Key, record);
        return record;
    }

    public void LoadValues(JSONObject? jsonData)
    {
        // A record passed in takes precedence, and the preferences are read only if it is null. If
        // neither yields a record, the current token stays.
        if ((jsonData ?? JSONObject.Parse(Preferences.GetText(Key))) is { } record)
            PushToken = record.GetText(TokenField);
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => AttributionController.OnAttributionStarted += HandleOnAttributionStarted;

    protected override void Disabled() => AttributionController.OnAttributionStarted -= HandleOnAttributionStarted;

    protected override void AppPaused(bool paused)
    {
        if (!paused)
            AvailableService?.LoadLastMessage(HandleOnMessageLoaded);
    }

    private static void SetOption(bool isOn)
    {
        OptionController.Instance.IsNotificationActivate = isOn;
        SaveController.RequestSave();
    }
}
