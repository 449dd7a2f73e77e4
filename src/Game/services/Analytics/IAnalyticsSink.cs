namespace Marchwyn.Services;

/// <summary>Where analytics events go. Calls come from the main thread and must not block it.</summary>
public interface IAnalyticsSink
{
    bool IsAvailable { get; }

    /// <summary>A test device reports to the development environment, with debug logging.</summary>
    void Start(string clientVersion, bool isTestDevice);

    void Record(string eventName, JSONObject parameters);

    void Upload();
}
