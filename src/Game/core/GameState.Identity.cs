namespace Marchwyn.Core;

using System.Globalization;
using System.Security.Cryptography;

/// <summary>The backend credentials. They are stored locally and are never part of a cloud save.</summary>
public sealed partial class GameState
{
    public const string RecordKey = "state";
    private const int PasswordBytes = 16;

    public delegate void OnDeviceIdFetchedHandler(string deviceId);

    public static event OnDeviceIdFetchedHandler? OnDeviceIdFetched;

    public delegate void OnSavedDeviceIdLoadedHandler(string deviceId);

    public static event OnSavedDeviceIdLoadedHandler? OnSavedDeviceIdLoaded;

    /// <summary>Each backend has its own id and password.</summary>
    public static string AccountKey => BackendAddress.GetKey("BackendAccount");

    public string PushNotificationID { get; set; } = "";
    public string DeviceId { get; set; } = "";
    public string UserIdFromServer { get; set; } = Unregistered;
    public bool IsGoogleAdIdLimitTrackingEnabled { get; set; }
    public string Password { get; set; } = "";

    public void SaveValues()
    {
        var record = new JSONObject { ["push_notification_id"] = PushNotificationID, ["device_id"] = DeviceId };
        if (RegisteredAt.Year > LastInvalidYear + 1)
            record["registeredAt"] = RegisteredAt.Ticks.ToString(CultureInfo.InvariantCulture);
        Preferences.SetRecord(RecordKey, record);
        var account = new JSONObject { ["user_id_from_server"] = UserIdFromServer, ["password"] = Password };
        Preferences.SetRecord(AccountKey, account);
    }

    public void LoadValues()
    {
        if (JSONObject.Parse(Preferences.GetText(AccountKey)) is { } account)
        {
            UserIdFromServer = account.GetText("user_id_from_server", UserIdFromServer);
            Password = account.GetText("password", Password);
        }
        if (JSONObject.Parse(Preferences.GetText(RecordKey)) is not { IsObject: true } record)
            return;
        PushNotificationID = record.GetText("push_notification_id", PushNotificationID);
        if (record.Has("device_id"))
        {
            DeviceId = record.GetText("device_id");
            OnSavedDeviceIdLoaded?.Invoke(DeviceId);
        }
        // earlier versions kept a date that was ahead, and counted no day before it
        if (record.GetLong("registeredAt", -1) is >= 0 and var ticks && ticks <= DateTime.MaxValue.Ticks)
            RegisteredAt = new DateTime(Math.Min(ticks, CountdownClock.Now.Ticks), DateTimeKind.Utc);
    }

    /// <summary>Generates a device id; a desktop has no advertising id.</summary>
    public void LoadDeviceID()
    {
        DeviceId = $"{DeviceClock.Now}_{RandomNumbers.Shared.Range(0, int.MaxValue)}";
        OnDeviceIdFetched?.Invoke(DeviceId);
    }

    /// <summary>The backend password. It is saved at once, because the account is lost without it.</summary>
    public string GeneratePassword()
    {
        if (Password.Length == 0)
            SaveController.Commit(() =>
            {
                Password = Convert.ToHexString(RandomNumberGenerator.GetBytes(PasswordBytes));
                SaveValues();
            });
        return Password;
    }
}
