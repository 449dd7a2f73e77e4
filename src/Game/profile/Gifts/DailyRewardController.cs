/*
 * Works out when the timed reward is ready, from the saved time of its last receipt and the
 * interval in Balancing. DailyRewardReceived restarts the interval and tells the listeners.
 * GetNextDailyRewardReadyDate and TimeTillNextDailyReward give the countdown, while
 * IsDailyRewardAvailable says whether the reward is ready. The reminder does not follow that
 * interval: it is set for a fixed hour of the next day, and its id is saved so that it can be
 * cancelled later. Loading a savegame also starts the display of queued rewards.
 */
namespace Marchwyn.Profile;

/// <summary>The clock of the reward that can be taken once per interval, and its reminder.</summary>
public sealed partial class DailyRewardController : Component
{
    private const string LastReceiptKey = "LastDailyRewardReceivedUtc";
    private const string NotificationIdKey = "LastNotificationDailyRewardId";
    private const int NoNotification = LocalNotificationController.NoNotification;
    private const int MinReminderSeconds = 61;

    public static readonly TimeSpan ZeroTimeSpan = TimeSpan.Zero;

    [PublicAPI]
    public static event Action? OnDailyRewardReceived;

    public static DailyRewardController Instance { get; private set; }

    /// <summary>The zero date means never.</summary>
    public static DateTime LastDailyRewardReceivedUtc
    {
        get => SavedTime.Find(Preferences.GetLong(LastReceiptKey)) ?? default;
        set
        {
            // A date at or before 1970 is stored as 0, so the zero date that DebugRestDailyReward
            // assigns is never converted to a timestamp.
            int seconds = value > DateTime.UnixEpoch ? Helpers.UnixTimestampFromDateTime(value) : 0;
            SaveController.Commit(() => Preferences.Set(LastReceiptKey, seconds));
        }
    }

    public int LastNotificationId
    {
        get => Preferences.GetInt(NotificationIdKey, NoNotification);
        private set => SaveController.Commit(() => Preferences.Set(NotificationIdKey, value));
    }

    private static int IntervalMinutes => Balancing.Instance.VideoChestAvailableIntervallInMinutes;

    public static void DailyRewardReceived()
    {
        // The receipt is saved before the event is raised, so a listener that asks for the next
        // reward already sees the new interval.
        UpdateDailyRubyVideoUsage();
        SafeCall.Raise(Instance, OnDailyRewardReceived);
    }

    public static void UpdateDailyRubyVideoUsage() => LastDailyRewardReceivedUtc = CountdownClock.Now;

    /// <summary>Offline, the next reward always lies one interval ahead.</summary>
    public static DateTime GetNextDailyRewardReadyDate()
    {
        if (!GameServer.IsReachable)
            return DeviceClock.UtcNow.AddMinutes(IntervalMinutes);
        var lastReceipt = LastDailyRewardReceivedUtc;
        // With a receipt at 10:00, an interval of 30 minutes and a lead of 5, the date is 10:25.
        // Without a receipt the reward is due now.
        return lastReceipt == default
            ? TimeController.Instance.CurrentServerUTCTime
            : lastReceipt.AddMinutes(IntervalMinutes) - CountdownClock.GetLead(lastReceipt);
    }

    [PublicAPI]
    public static TimeSpan TimeTillNextDailyReward()
    {
        var timeLeft = GetNextDailyRewardReadyDate() - TimeController.GetServerOrLocalUtcTime();
        return timeLeft > ZeroTimeSpan ? timeLeft : ZeroTimeSpan;
    }

    [PublicAPI]
    public static bool IsDailyRewardAvailable()
    {
        var lastReceipt = LastDailyRewardReceivedUtc;
        // The lead is added to the current time here, where GetNextDailyRewardReadyDate subtracts
        // it from the due date; the two must stay in step. Without server time the answer is
        // false, whatever the receipt.
        return TimeController.Instance is { ServerTimeIsAvailable: true } time
            && Helpers.IsAtLeastXMinutesLater(
                lastReceipt,
                time.CurrentServerUTCTime + CountdownClock.GetLead(lastReceipt),
                IntervalMinutes
            );
    }

    /// <summary>Schedules tomorrow's reminder in place of the previous one.</summary>
    [PublicAPI]
    public void CreateLocalNotificiation()
    {
        if (
            !OptionController.Instance.IsNotificationActivate
            || LocalNotificationController.Instance is not { } notifications
        )
            return;
        var now = TimeController.GetServerOrLocalUtcTime();
        int seconds = (int)(GetReminderTime(now) - now).TotalSeconds;
        // Returning before the removal keeps the earlier reminder when the new one would be due
        // too soon.
        if (seconds < MinReminderSeconds)
            return;
        // Must come before the assignment, which overwrites the saved id that is needed to cancel
        // the old reminder.
        RemoveLocalNotification();
        LastNotificationId = notifications.SetLocalNotification(
            Helpers.GetLocalizedString("Push.DailyReward.Title"),
            Helpers.GetLocalizedString("Push.DailyReward.Description"),
            seconds
        );
    }

    public void RemoveLocalNotification()
    {
        if (LastNotificationId == NoNotification)
            return;
        LocalNotificationController.Instance?.DeleteNotificationByID(LastNotificationId);
        LastNotificationId = NoNotification;
    }

    // for the debug panel
    [PublicAPI]
    public void DebugRestDailyReward() => LastDailyRewardReceivedUtc = default;

    [PublicAPI]
    public void Test_Gift100Gold() => GiveUserReward(RewardType.Gold, 100, true);

    [PublicAPI]
    public void Test_Gift10Rubies() => GiveUserReward(RewardType.Rubies, 10, true);

    [PublicAPI]
    public void Test_Gift10Mana() => GiveUserReward(RewardType.Globes, 10, true);

    [PublicAPI]
    public void Test_GiftSkill() => GiveUserReward(RewardType.Skill, 1022, true);

    internal static DateTime GetReminderTime(DateTime now)
    {
        var tomorrow = now.Date.AddDays(1);
        // The day of firing decides, not the day of the call: a call on Friday takes the weekend
        // hour, one on Sunday the weekday hour.
        return tomorrow.AddHours(
            tomorrow.DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday
                ? Balancing.Instance.NotificationWeekendFireTimeHour
                : Balancing.Instance.NotificationDuringTheWeekFireTimeHour
        );
    }

    protected override void Created() => Instance = this;

    /// <summary>
    /// Rewards still queued in the save are shown this way after a restart. StartShowingRewards
    /// returns at once if the queue is empty or already being shown.
    /// </summary>
    protected override void Enabled() => SaveController.OnSaveGameLoaded += StartShowingRewards;

    protected override void Disabled() => SaveController.OnSaveGameLoaded -= StartShowingRewards;
}
