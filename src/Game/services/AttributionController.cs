namespace Marchwyn.Services;

/// <summary>Install attribution. On a desktop its events become analytics events.</summary>
public sealed class AttributionController : Component
{
    public static AttributionController Instance { get; private set; }

    /// <summary>The campaign that brought the player; empty if it is unknown.</summary>
    public string CurrentTracker { get; private set; } = "";

    public void TrackEvent(string eventToken) => AnalyticsController.Instance.LogAnalyticsEvent(eventToken);

    protected override void Created() => Instance = this;
}
