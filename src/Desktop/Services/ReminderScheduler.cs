namespace Marchwyn.Desktop.Services;

using Marchwyn.Services;

/// <summary>
/// Shows reminders at their time, from a timer that also runs while the window is minimised. One that falls due while
/// the player is in the game is dropped.
/// </summary>
internal sealed class ReminderScheduler : ILocalNotificationService, IDisposable
{
    /// <summary>Timers stand still while the machine sleeps, so the wall clock is read again at least this often.</summary>
    private static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(10);

    private readonly Lock gate = new();
    private readonly List<Reminder> pending = [];
    private readonly INotificationArea area;
    private readonly TimeProvider clock;
    private readonly Func<bool> isWindowInFront;
    private readonly ITimer timer;

    /// <summary>Starts at random: an id saved in an earlier run must not cancel a reminder of this one.</summary>
    private int nextId = Random.Shared.Next(int.MaxValue / 2);

    /// <param name="isWindowInFront">Called on any thread.</param>
    public ReminderScheduler(INotificationArea area, TimeProvider clock, Func<bool> isWindowInFront)
    {
        this.area = area;
        this.clock = clock;
        this.isWindowInFront = isWindowInFront;
        timer = clock.CreateTimer(_ => ShowDue(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
    }

    public bool IsAvailable => area.IsAvailable;

    public int Schedule(string title, string message, int secondsFromNow)
    {
        lock (gate)
        {
            int id = nextId++;
            pending.Add(new Reminder(id, title, message, clock.GetUtcNow().AddSeconds(secondsFromNow)));
            SetTimer();
            return id;
        }
    }

    public void Cancel(int id)
    {
        lock (gate)
            pending.RemoveAll(reminder => reminder.Id == id);
    }

    public void CancelAll()
    {
        lock (gate)
            pending.Clear();
    }

    public void ClearShown() => area.CloseAll();

    public IReadOnlyList<int> GetPending()
    {
        lock (gate)
            return pending.ConvertAll(static reminder => reminder.Id);
    }

    /// <summary>No reminder outlives the game, so none can launch it.</summary>
    public void RequestLaunchId(Action<int> done) => done(LocalNotificationController.NoNotification);

    public void Dispose()
    {
        CancelAll();
        timer.Dispose();
    }

    private void ShowDue()
    {
        lock (gate)
        {
            var now = clock.GetUtcNow();
            foreach (var reminder in pending.FindAll(reminder => reminder.Time <= now))
            {
                pending.Remove(reminder);
                if (!isWindowInFront())
                    area.Show(reminder.Title, reminder.Message);
            }
            SetTimer();
        }
    }

    private void SetTimer()
    {
        if (pending.Count == 0)
            return;
        var wait = pending.Min(static reminder => reminder.Time) - clock.GetUtcNow();
        timer.Change(
            TimeSpan.FromMilliseconds(Math.Clamp(Math.Ceiling(wait.TotalMilliseconds), 1, MaxWait.TotalMilliseconds)),
            Timeout.InfiniteTimeSpan
        );
    }

    private sealed record Reminder(int Id, string Title, string Message, DateTimeOffset Time);
}
