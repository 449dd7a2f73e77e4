/*
 * Keeps reminders in memory so tests can read what was scheduled and cancelled. Creating one
 * installs it in the controller.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Services;

/// <summary>Takes the place of the platform's reminders, and shows none.</summary>
internal sealed class FakeLocalNotifications : ILocalNotificationService
{
    /// <summary>
    /// Raised before use, so ids start at 1 and are not reused after a cancellation.
    /// </summary>
    private int lastId;

    public FakeLocalNotifications() => LocalNotificationController.Service = this;

    public bool IsAvailable { get; init; } = true;
    /// <summary>
    /// Keeps the order in which reminders were scheduled.
    /// </summary>
    public OrderedDictionary<int, (string Title, int Seconds)> Pending { get; } = [];
    public int TimesCleared { get; private set; }

    public int Schedule(string title, string message, int secondsFromNow)
    {
        Pending[++lastId] = (title, secondsFromNow);
        return lastId;
    }

    public void Cancel(int id) => Pending.Remove(id);

    public void CancelAll() => Pending.Clear();

    public void ClearShown() => TimesCleared++;

    public IReadOnlyList<int> GetPending() => [.. Pending.Keys];

    /// <summary>
    /// Answers at once that no reminder launched the game.
    /// </summary>
    public void RequestLaunchId(Action<int> done) => done(LocalNotificationController.NoNotification);
}
