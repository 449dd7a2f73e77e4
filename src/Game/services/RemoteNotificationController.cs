namespace Marchwyn.Services;

/// <summary>Push notifications that arrive while the game is closed.</summary>
public sealed class RemoteNotificationController : Component
{
    public static RemoteNotificationController Instance { get; private set; }

    public void ChangedNotificationSettings(bool isNotificationActive) =>
        OptionController.Instance.IsNotificationActivate = isNotificationActive;

    protected override void Created() => Instance = this;
}
