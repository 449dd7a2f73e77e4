namespace Marchwyn.Services;

public sealed class PushNotificationController : Component
{
    private const string PayloadKey = "Notification";

    public static PushNotificationController Instance { get; private set; }

    public bool IsStartedOverNotification => Preferences.Has(PayloadKey);

    public IEnumerator<Wait> HandleStartViaNotification()
    {
        Preferences.Delete(PayloadKey);
        yield return Wait.NextFrame;
    }

    protected override void Created() => Instance = this;
}
