namespace Marchwyn.Services;

/// <summary>Install attribution. On a desktop its events become analytics events.</summary>
public sealed class AttributionController : Component
{
    public static AttributionController Instance { get; private set; }

    public void TrackEvent(string eventToken) => AnalyticsController.Instance.LogAnalyticsEvent(eventToken);

    protected override void Created() => Instance = this;
}
