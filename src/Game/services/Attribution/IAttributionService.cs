namespace Marchwyn.Services;

/// <summary>A service that counts events for each install, and may know which campaign brought it.</summary>
public interface IAttributionService
{
    bool IsAvailable { get; }

    /// <summary>The country of the device's locale; empty where the platform doesn't report it.</summary>
    string CountryCode { get; }

    /// <param name="onAttribution">May be called from any thread, several times, or never.</param>
    void Start(string appToken, bool isSandbox, Action<InstallAttribution?> onAttribution);

    void TrackEvent(string eventToken);
}
