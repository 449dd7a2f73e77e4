namespace Marchwyn.Services;

/// <summary>Schedules reminders with the platform's notification manager.</summary>
public sealed class LocalNotificationController : Component
{
    public const int NoNotification = -1;

    /// <summary>May be absent; reminders are then dropped.</summary>
    public static LocalNotificationController? Instance { get; private set; }

    /// <summary>Whether the desktop can show notifications.</summary>
    public bool IsAvailable { get; private set; }

    /// <summary>Returns the id by which the notification can be cancelled.</summary>
    public int SetLocalNotification(string title, string message, int secondsFromNow) => NoNotification;

    public void DeleteNotificationByID(int id) { }

    protected override void Created() => Instance = this;
}
