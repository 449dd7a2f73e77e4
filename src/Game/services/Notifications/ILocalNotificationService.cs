namespace Marchwyn.Services;

/// <summary>The platform's manager of reminders. Calls come from the main thread and must not block it.</summary>
public interface ILocalNotificationService
{
    bool IsAvailable { get; }

    /// <summary>Returns the reminder's id. The game saves ids, so those of an earlier run must not come again.</summary>
    int Schedule(string title, string message, int secondsFromNow);

    /// <summary>Cancels a reminder that is still pending.</summary>
    void Cancel(int id);

    void CancelAll();

    /// <summary>Takes the reminders that were shown out of the notification area.</summary>
    void ClearShown();

    IReadOnlyList<int> GetPending();

    /// <summary>Answers on the main thread with the id of the reminder that launched the game, if one did.</summary>
    void RequestLaunchId(Action<int> done);
}
