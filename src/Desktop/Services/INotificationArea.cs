namespace Marchwyn.Desktop.Services;

/// <summary>Where the desktop shows notifications. Any thread may call it; no call blocks or throws.</summary>
internal interface INotificationArea
{
    bool IsAvailable { get; }

    void Show(string title, string message);

    /// <summary>Closes the notifications that this game has shown.</summary>
    void CloseAll();
}
