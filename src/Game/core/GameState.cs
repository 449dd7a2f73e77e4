namespace Marchwyn.Core;

/// <summary>Who this player is to the outside, and how the current match is played.</summary>
public sealed partial class GameState : Component
{
    /// <summary>The backend's id of a player whom it doesn't know.</summary>
    public const string Unregistered = "-9999";

    public delegate void OnDeviceIdFetchedHandler(string deviceId);

    public static event OnDeviceIdFetchedHandler? OnDeviceIdFetched;

    public delegate void OnSavedDeviceIdLoadedHandler(string deviceId);

    public static event OnSavedDeviceIdLoadedHandler? OnSavedDeviceIdLoaded;

    public static GameState Instance { get; private set; }

    public string PushNotificationID { get; set; } = "";
    public string DeviceId { get; set; } = "";
    public string UserIdFromServer { get; set; } = Unregistered;
    public bool IsGoogleAdIdLimitTrackingEnabled { get; set; }

    /// <summary>The first day on which the server saw this player.</summary>
    public DateTime RegisteredAt { get; set; } = DateTime.MinValue;
    public PlayMode CurrentPlayMode { get; set; }

    /// <summary>The backend's password for this player.</summary>
    public string Password { get; set; } = "";

    public void SaveValues()
    {
    }

    public void LoadValues()
    {
    }

    public void LoadDeviceID()
    {
    }

    public string GeneratePassword() => Password;

    protected override void Created() => Instance = this;
}
