/*
 * Tells from a payload in the preferences whether a notification started the game, and clears that
 * mark; tags are ignored.
 */
namespace Marchwyn.Services;

public sealed class PushNotificationController : Component
{
    private const string PayloadKey = "Notification";

    public static PushNotificationController Instance { get; private set; }

    public bool IsStartedOverNotification => Preferences.Has(PayloadKey);

    /// <summary>The push service has started; a desktop has none.</summary>
    public bool IsPushInit { get; private set; }

    public void SendTag(string tag, string value) { }

    public void DeleteTag(string tag) { }

    /// <summary>
    /// The payload is deleted when the routine first advances, not by the call itself;
    /// IsStartedOverNotification is false from then on.
    /// </summary>
    public IEnumerator<Wait> HandleStartViaNotification()
    {
        Preferences.Delete(PayloadKey);
        yield return Wait.NextFrame;
    }

    protected override void Created() => Instance = this;
}
