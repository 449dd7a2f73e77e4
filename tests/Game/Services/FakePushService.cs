/*
 * Serves two controllers with one object and answers their requests immediately, while Calls keeps
 * registrations and tags in order.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Engine.Data;
using Marchwyn.Services;

/// <summary>Takes the place of the push service and of cloud messaging, and lists what they are told.</summary>
internal sealed class FakePushService : IPushService, ICloudMessagingService
{
    /// <summary>
    /// Both services are set before StartInit, so the start already talks to this object. Values
    /// from an object initializer arrive after the constructor and are still empty during the
    /// start.
    /// </summary>
    public FakePushService()
    {
        PushNotificationController.Service = this;
        RemoteNotificationController.Service = this;
        PushNotificationController.Instance.StartInit();
    }

    public bool IsAvailable => true;

    /// <summary>Registration fails while it is empty.</summary>
    public string RegistrationId { get; set; } = "";
    public string LastMessage { get; set; } = "";
    public List<string> Calls { get; } = [];

    public void Start(string appId, Action<JSONObject?> onOpened) { }

    public void Register() => Calls.Add("register");

    public void RequestIds(Action<string, string> done) => done("push user", "service token");

    public void SendTag(string tag, string value) => Calls.Add($"{tag}={value}");

    public void DeleteTag(string tag) { }

    /// <summary>
    /// Unlike the overload without parameters, this one adds nothing to Calls.
    /// </summary>
    public void Register(Action<bool> done) => done(RegistrationId.Length > 0);

    public void InitPushNotifications() { }

    public void LoadLastMessage(Action<string> done) => done(LastMessage);

    public void ForgetLastMessage() => LastMessage = "";
}
