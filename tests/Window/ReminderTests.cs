/*
 * Drives ReminderScheduler with a fake clock and a recording area, so hours pass at once and the
 * titles shown can be compared. The scheduler asks for the window's state through a lambda over
 * isWindowInFront, so a test can change the field midway. The last test leaves the scheduler out
 * and gives DBusNotificationArea an address where no bus listens.
 */
namespace Marchwyn.Tests.Window;

using Marchwyn.Desktop.Services;
using Marchwyn.Engine.Runtime;
using Microsoft.Extensions.Time.Testing;
using Xunit;

public sealed class ReminderTests
{
    private readonly FakeTimeProvider clock = new();
    private readonly RecordingArea area = new();
    private bool isWindowInFront;

    [Fact]
    public void A_reminder_is_shown_once_at_its_time_unless_it_was_cancelled()
    {
        using var reminders = new ReminderScheduler(area, clock, () => isWindowInFront);
        // The delay is in seconds, and the returned number identifies the reminder for Cancel and
        // GetPending.
        int league = reminders.Schedule("league", "", 3600);
        reminders.Cancel(reminders.Schedule("skipped", "", 30));
        reminders.Schedule("card", "", 65);

        clock.Advance(TimeSpan.FromSeconds(64));
        Assert.Empty(area.Shown);
        clock.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(["card"], area.Shown);
        Assert.Equal([league], reminders.GetPending());

        // This passes the 3600 seconds of the league reminder, and also shows that the card does
        // not come a second time.
        clock.Advance(TimeSpan.FromHours(2));
        Assert.Equal(["card", "league"], area.Shown);
    }

    [Fact]
    public void A_reminder_that_falls_due_while_the_player_is_in_the_game_never_comes()
    {
        using var reminders = new ReminderScheduler(area, clock, () => isWindowInFront);
        reminders.Schedule("card", "", 60);
        reminders.Schedule("league", "", 180);

        // The card falls due at 60 seconds, inside the two minutes in front, and is dropped rather
        // than postponed. The league reminder at 180 seconds falls into the next two minutes.
        isWindowInFront = true;
        clock.Advance(TimeSpan.FromMinutes(2));
        isWindowInFront = false;
        clock.Advance(TimeSpan.FromMinutes(2));

        Assert.Equal(["league"], area.Shown);
    }

    [Fact]
    public void A_reminder_follows_the_wall_clock_when_the_machine_has_slept()
    {
        using var reminders = new ReminderScheduler(area, clock, () => isWindowInFront);
        reminders.Schedule("card", "", 3600);

        // AdjustTime moves the wall clock but fires no timers, as after a sleep. The ten seconds
        // that follow must be enough for the scheduler to notice that the hour is over.
        clock.AdjustTime(clock.GetUtcNow().AddHours(1));
        clock.Advance(TimeSpan.FromSeconds(10));

        Assert.Equal(["card"], area.Shown);
    }

    [Fact]
    public async Task A_bus_that_is_not_there_costs_a_log_line()
    {
        TaskCompletionSource logged = new();
        void Listen(LogLevel level, string text)
        {
            // Other log lines are ignored, and TrySetResult tolerates a matching line that comes
            // twice.
            if (text.StartsWith("no desktop notification", StringComparison.Ordinal))
                logged.TrySetResult();
        }
        // Listening starts before the area exists, so that an early line is not missed.
        Log.Written += Listen;

        using var desktop = new DBusNotificationArea("unix:path=/nowhere/bus");
        desktop.Show("card", "");
        await logged.Task.WaitAsync(Patience.Limit, TestContext.Current.CancellationToken);
        Log.Written -= Listen;

        Assert.False(desktop.IsAvailable);
    }

    private sealed class RecordingArea : INotificationArea
    {
        public bool IsAvailable => true;
        public List<string> Shown { get; } = [];

        public void Show(string title, string message) => Shown.Add(title);

        public void CloseAll() => Shown.Clear();
    }
}
