namespace Marchwyn.Services;

using System.Globalization;

/// <summary>Schedules reminders with the platform. All are dropped whenever the player comes back to the game.</summary>
public sealed class LocalNotificationController : Component
{
    public const int NoNotification = -1;

    private const string LastFireTimeKey = "LastNotificationFireTime";
    private const int LastReminderDay = 50;
    private const int MinHoursBetweenReminders = 12;
    private const int MaxDaysToNextReminder = 4;

    /// <summary>All pending reminders were dropped: their owners must schedule them again.</summary>
    public static event Action? OnNotificationsCleared;

    private DateTime lastNotificationFireTime;
    private DateTime lastFireTimeInDayBasedNotifiList = DateTime.UnixEpoch;
    private bool isNotificationLoaded;

    /// <summary>May be absent; reminders are then dropped.</summary>
    public static LocalNotificationController? Instance { get; private set; }

    /// <summary>The host sets it before the start scene loads; null when there is no service.</summary>
    public static ILocalNotificationService? Service { get; set; }

    /// <summary>Whether reminders can be shown. If not, the player is not asked about them.</summary>
    public bool IsAvailable => AvailableService is not null;

    private static ILocalNotificationService? AvailableService => Service is { IsAvailable: true } ? Service : null;

    /// <summary>Returns the id by which the notification can be cancelled. The caller tests the player's switch.</summary>
    public int SetLocalNotification(string title, string message, int secondsFromNow) =>
        AvailableService?.Schedule(title, message, secondsFromNow) ?? NoNotification;

    public void DeleteNotificationByID(int id) => AvailableService?.Cancel(id);

    /// <summary>Schedules an invitation to play for each of the coming days.</summary>
    [PublicAPI]
    public void SetDailyLocalNotification()
    {
        if (!OptionController.Instance.IsNotificationActivate || TutorialController.Instance.IsInTutorial)
            return;
        // from a time when the clock was ahead: no reminder would come before that date
        if (lastNotificationFireTime > DeviceClock.Now.AddDays(MaxDaysToNextReminder))
            lastNotificationFireTime = DeviceClock.Now.AddDays(-1);
        int firstDay = Math.Max(Balancing.Instance.NotificationStartDayAfterClose, 0);
        int distance = Math.Clamp(Balancing.Instance.NotificationFireDayDistance, 1, LastReminderDay + 1);
        for (int day = firstDay; day <= LastReminderDay; day += distance)
            SetDailyReminder(day);
    }

    [PublicAPI]
    public void OpenLeagueScreen()
    {
        if (!TutorialController.Instance.IsInTutorial)
            MainUIController.Instance.OpenLeague();
    }

    /// <summary>The minutes from now to that time of day, so many days ahead. Negative for a time that has passed.</summary>
    public int GetMinutesToTimeOfDay(int hours, int minutes, int day) =>
        day * (int)TimeSpan.MinutesPerDay
        + (int)(new TimeSpan(hours, minutes, 0) - DeviceClock.Now.TimeOfDay).TotalMinutes;

    /// <summary>Moves a time by a day if a reminder has just been shown, or if its day already has one.</summary>
    public DateTime GetNextFreeDateTime(int offsetInMinutes)
    {
        var now = DeviceClock.Now;
        var fireTime = now.AddMinutes(offsetInMinutes);
        if ((now - lastNotificationFireTime).TotalHours is >= 0 and < MinHoursBetweenReminders)
            fireTime = fireTime.AddDays(1);
        if (fireTime < lastNotificationFireTime)
            fireTime = lastNotificationFireTime;
        if (fireTime.Date == lastFireTimeInDayBasedNotifiList.Date)
            fireTime = fireTime.AddDays(1);
        return lastFireTimeInDayBasedNotifiList = fireTime;
    }

    protected override void Created()
    {
        Instance = this;
        lastNotificationFireTime =
            Helpers.ParseBinaryTime(Preferences.GetText(LastFireTimeKey)) ?? DeviceClock.Now.AddDays(-1);
    }

    protected override void Enabled()
    {
        SaveController.OnSaveGameLoaded += CheckLaunchNotification;
        OptionController.OnNotificationStateChanged += HandleOnNotificationStateChanged;
    }

    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= CheckLaunchNotification;
        OptionController.OnNotificationStateChanged -= HandleOnNotificationStateChanged;
    }

    protected override void AppPaused(bool paused)
    {
        if (paused)
            isNotificationLoaded = false;
        else
            CheckLaunchNotification();
    }

    private void SetDailyReminder(int day)
    {
        var now = DeviceClock.Now;
        var tuning = Balancing.Instance;
        bool isWeekend = now.AddDays(day).DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday;
        var (hour, minute) = isWeekend
            ? (tuning.NotificationWeekendFireTimeHour, tuning.NotificationWeekendFireTimeMinute)
            : (tuning.NotificationDuringTheWeekFireTimeHour, tuning.NotificationDuringTheWeekFireTimeMinute);
        var currentFireTime = GetNextFreeDateTime(GetMinutesToTimeOfDay(hour, minute, day));
        if (currentFireTime.Hour != hour)
            currentFireTime = currentFireTime.Date + new TimeSpan(hour, minute, 0);
        // today's time may have passed
        if (currentFireTime <= now)
            return;
        if (day == 1 && lastNotificationFireTime < now)
        {
            lastNotificationFireTime = currentFireTime;
            Preferences.Set(LastFireTimeKey, currentFireTime.ToBinary().ToString(CultureInfo.InvariantCulture));
            SaveController.RequestSave();
        }
        SetLocalNotification(
            Texts.Get(isWeekend ? "Push.Daily.Weekend.Title" : "Push.Daily.Week.Title"),
            Texts.Get(isWeekend ? "Push.Daily.Weekend.Description" : "Push.Daily.Week.Description"),
            (int)(currentFireTime - now).TotalSeconds
        );
    }

    private void CheckLaunchNotification()
    {
        if (isNotificationLoaded)
            return;
        isNotificationLoaded = true;
        AvailableService?.RequestLaunchId(_ => ClearNotifications());
    }

    private void ClearNotifications()
    {
        if (AvailableService is not { } service)
            return;
        service.ClearShown();
        service.CancelAll();
        foreach (int id in service.GetPending())
            service.Cancel(id);
        SafeCall.Raise(this, OnNotificationsCleared);
    }

    // what was scheduled before must not arrive after the player has said no
    private void HandleOnNotificationStateChanged(bool isEnabled)
    {
        if (!isEnabled)
            ClearNotifications();
    }
}
