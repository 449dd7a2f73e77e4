/*
 * Checks when the game leaves reminders with the device and when it takes them back. Each test
 * brings the saved game into a state, turns its clock, and then reads what the fake service holds
 * as pending, a title with the seconds left until it is due. The game has to exist before the
 * fake, because the controller that uses the service belongs to the start scene. No test waits in
 * real time.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.ActiveSkills;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Profile;
using Xunit;

public sealed class ReminderTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each case, so clock, save and pending reminders start afresh.
    /// </summary>
    private readonly SavedGame game = new();
    private readonly FakeLocalNotifications service = new();

    private static LocalNotificationController Reminders => LocalNotificationController.Instance!; // in the start scene
    private static ActiveSkillData Sword => SkillCardController.Instance.GetSkillDataById(1050);

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_upgrade_is_announced_while_the_player_is_away_and_not_again_when_he_returns()
    {
        SaveController.Commit(Sword.StartSkillUpgrade);
        game.Clock.Advance(TimeSpan.FromSeconds(100));
        World.Current.Pause(true);
        // The wait counts from the pause, not from the start of the upgrade, so the 100 seconds
        // already gone are taken off.
        Assert.Equal([("Your card is ready!", Sword.UpgradeDurationInSeconds - 100)], service.Pending.Values);

        game.Clock.Advance(TimeSpan.FromHours(1));
        World.Current.Pause(false);
        // Saving after the return must not announce the finished upgrade again, so nothing is
        // pending and the service was cleared once.
        SaveController.Instance.Save();

        Assert.Equal((0, 1), (service.Pending.Count, service.TimesCleared));
    }

    [Fact]
    public void The_switch_takes_pending_reminders_away_and_brings_them_back()
    {
        SaveController.Commit(Sword.StartSkillUpgrade);
        LeagueDataController.Instance.StartBotLeague();
        List<int> counts = [service.Pending.Count];

        // Off must empty the list and on must restore both reminders from the game's state, hence
        // 2, 0, 2.
        foreach (bool isOn in new[] { false, true })
        {
            RemoteNotificationController.Instance.ChangedNotificationSettings(isOn);
            game.Advance();
            counts.Add(service.Pending.Count);
        }

        Assert.Equal([2, 0, 2], counts);
    }

    /// <summary>
    /// The rows fit days 0 to 50 in steps of the distance: step 1 gives 51, or 50 once today's time
    /// is over, and step 5 gives 11. A distance of 0 counts as 1. Five days after Monday is
    /// Saturday, whose reminder comes at 14:00.
    /// </summary>
    [Theory]
    [InlineData(18, 1, 51, "Mon 19:00 Tue 19:00")]
    [InlineData(20, 1, 50, "Tue 19:00 Wed 19:00")] // today's time has passed
    [InlineData(18, 0, 51, "Mon 19:00 Tue 19:00")]
    [InlineData(18, 5, 11, "Mon 19:00 Sat 14:00")]
    public void Daily_reminders_lie_in_the_future(int hour, int distance, int count, string firstTwo)
    {
        // a Monday, far from a change to or from summer time, and after the controller's own first reading
        var now = new DateTime(2126, 5, 6, hour, 30, 20, DateTimeKind.Local);
        game.Clock.SetUtcNow(now.ToUniversalTime());
        Balancing.Instance.NotificationFireDayDistance = distance;

        Reminders.SetDailyLocalNotification();

        var pending = service.Pending.Values;
        Assert.Equal(count, pending.Count);
        Assert.Equal(
            firstTwo,
            string.Join(' ', pending.Take(2).Select(due => $"{now.AddSeconds(due.Seconds):ddd HH:mm}"))
        );
        Assert.Equal(
            ["Time for a raid!", "A weekend for plunder!"],
            pending.Select(static due => due.Title).Distinct()
        );
        // Index 1 of 51 and index 0 of 50 are both Tuesday, so the time remembered is tomorrow's
        // and not that of the last reminder.
        if (distance <= 1)
            Assert.Equal(
                now.AddSeconds(pending.ElementAt(count - 50).Seconds),
                DateTime.FromBinary(long.Parse(Preferences.GetText("LastNotificationFireTime")))
            );
    }

    [Fact]
    public void Reminders_from_a_time_when_the_clock_was_ahead_hold_up_no_new_ones()
    {
        var today = game.Clock.GetUtcNow();
        game.Clock.Advance(TimeSpan.FromDays(30));
        Reminders.SetDailyLocalNotification();
        game.Advance();
        // AdjustTime can set the clock back, which SetUtcNow refuses.
        game.Clock.AdjustTime(today);
        game.Restart();
        LocalNotificationController.Service = service;
        service.Pending.Clear();

        Reminders.SetDailyLocalNotification();

        Assert.InRange(service.Pending.Values.First().Seconds, 0, TimeSpan.FromDays(2).TotalSeconds);
    }

    /// <summary>
    /// From 23:30 to 19:00 the next day is 19.5 hours. The second call must not add another
    /// reminder.
    /// </summary>
    [Fact]
    public void Tomorrows_reward_has_one_reminder_which_can_be_taken_back()
    {
        game.Clock.SetUtcNow(new DateTime(2126, 5, 6, 23, 30, 0, DateTimeKind.Utc));
        DailyRewardController.Instance.CreateLocalNotificiation();
        DailyRewardController.Instance.CreateLocalNotificiation();
        Assert.Equal([("Your reward is ready", (int)TimeSpan.FromHours(19.5).TotalSeconds)], service.Pending.Values);

        DailyRewardController.Instance.RemoveLocalNotification();

        Assert.Empty(service.Pending);
    }

    [Fact]
    public void Without_a_service_there_is_no_id()
    {
        _ = new FakeLocalNotifications { IsAvailable = false };

        Assert.Equal((false, -1), (Reminders.IsAvailable, Reminders.SetLocalNotification("title", "text", 5)));
    }
}
