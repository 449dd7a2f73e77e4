/*
 * Applies the player's options and tracks the app's sessions. Created subscribes to loaded saves,
 * and each load then applies the language and checks the device. Started counts a session and
 * starts a routine that records its start once the server time is known. AppPaused stores the time
 * of a pause and, on return, measures against it whether a new session has begun.
 */
namespace Marchwyn.Core;

/// <summary>The player's options (quality, language, region, colour) and the app's start and pause times.</summary>
public sealed partial class OptionController : Component
{
    /// <summary>
    /// A pause of exactly 30 minutes continues the session; one of 31 minutes sets a new start time
    /// and raises the counter.
    /// </summary>
    private const double NewSessionPauseMinutes = 30;

    public delegate void OnNotificationStateChangedHandler(bool isEnabled);

    public static event OnNotificationStateChangedHandler? OnNotificationStateChanged;

    private bool isNotificationActivate;
    private int playerColorId;
    private int preferedRegion = Region.Best;
    private Routine? setAppStartTimeTask;

    public static OptionController Instance { get; private set; }

    public bool IsNotificationActivate
    {
        get => isNotificationActivate;
        set
        {
            isNotificationActivate = value;
            OnNotificationStateChanged?.Invoke(value);
        }
    }

    public int PlayerColorId
    {
        get => playerColorId;
        set
        {
            playerColorId = value;
            Preferences.Set(ColorKey, value);
        }
    }

    /// <summary>Changing it reconnects at once.</summary>
    public int PreferedRegion
    {
        get => preferedRegion;
        set
        {
            // LoadValues assigns the region on each load, so without this check an unchanged
            // region would reconnect too.
            if (preferedRegion == value)
                return;
            preferedRegion = value;
            NetworkController.Instance.ConnectToNetwork(true);
        }
    }

    [PublicAPI]
    public void ChangePlayerColor(int id) => PlayerColorId = id;

    public void ChangePreferedRegion(int code) => PreferedRegion = code;

    protected override void Created()
    {
        Instance = this;
        SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;
        IsNotificationActivate = true;
    }

    /// <summary>
    /// The event is static: without this it would keep the destroyed component alive and go on
    /// calling it.
    /// </summary>
    protected override void Destroyed() => SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;

    protected override void Started()
    {
        AppStartCounter++;
        setAppStartTimeTask = StartRoutine(RecordStartTime());
    }

    protected override void AppPaused(bool paused)
    {
        var now = TimeController.GetServerOrLocalUtcTime();
        if (paused)
        {
            // Ends a wait for the server time that is still running, so that it cannot overwrite
            // the start time later.
            setAppStartTimeTask?.Stop();
            LastUtcAppPauseTime = now;
        }
        else if ((now - LastUtcAppPauseTime).TotalMinutes > NewSessionPauseMinutes)
        {
            LastUtcAppStartTime = now;
            AppStartCounter++;
        }
    }

    private void HandleOnSaveGameLoaded()
    {
        // Passing the current id still has an effect: ChangeLanguage sets the language of the
        // texts before it compares ids, and an unchanged id then skips the user update.
        ChangeLanguage(LanguageId);
        CheckDevicePerformance();
    }

    private IEnumerator<Wait> RecordStartTime()
    {
        while (!TimeController.Instance.ServerTimeIsAvailable)
            yield return Wait.Seconds(1);
        LastUtcAppStartTime = TimeController.Instance.CurrentServerUTCTime;
    }
}
