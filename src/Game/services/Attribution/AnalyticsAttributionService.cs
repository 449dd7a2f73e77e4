namespace Marchwyn.Services;

/// <summary>Attribution on a desktop: events go to the analytics sink, and the install's origin stays unknown.</summary>
public sealed class AnalyticsAttributionService : IAttributionService
{
    public bool IsAvailable => AnalyticsController.Sink is { IsAvailable: true };

    public string CountryCode => "";

    public void Start(string appToken, bool isSandbox, Action<InstallAttribution?> onAttribution) { }

    // past the controller, whose tutorial gate is not meant for these events
    public void TrackEvent(string eventToken) => AnalyticsController.Sink?.Record(eventToken, []);
}
