/*
 * Moves the options between the fields, the preferences and a JSON record, which share the same
 * keys. SaveValues writes the fields to the preferences and returns a record of them; LoadValues
 * goes the other way, from either source. The start counter and the two times have no fields:
 * their properties work directly on the preferences, so only a record has anything to load for
 * them.
 */
namespace Marchwyn.Core;

public sealed partial class OptionController
{
    private const string NotificationKey = "IsNotificationActivate";
    private const string ColorKey = "PlayerColorId";
    private const string RegionKey = "PreferedRegion";
    private const string StartCounterKey = "AppStartCounter";
    private const string StartTimeKey = "LastUtcAppStartTime";
    private const string PauseTimeKey = "LastUtcAppPauseTime";

    public int AppStartCounter
    {
        get => Preferences.GetInt(StartCounterKey);
        set => Preferences.Set(StartCounterKey, value);
    }

    public DateTime LastUtcAppStartTime
    {
        get
        {
            // The first read stores the current time, so that later reads return the same start
            // instead of a moving one.
            if (!Preferences.Has(StartTimeKey))
                LastUtcAppStartTime = TimeController.GetServerOrLocalUtcTime();
            return GetTime(StartTimeKey);
        }
        set => SetTime(StartTimeKey, value);
    }

    public DateTime LastUtcAppPauseTime
    {
        get => GetTime(PauseTimeKey);
        set => SetTime(PauseTimeKey, value);
    }

    public JSONObject SaveValues()
    {
        Preferences.Set(QualityKey, (int)currentQuality);
        Preferences.Set(LanguageKey, LanguageId);
        Preferences.Set(NotificationKey, isNotificationActivate ? 1 : 0);
        Preferences.Set(ColorKey, playerColorId);
        Preferences.Set(RegionKey, preferedRegion);
        return new JSONObject
        {
            [QualityKey] = (int)currentQuality,
            [LanguageKey] = LanguageId,
            [NotificationKey] = isNotificationActivate ? 1 : 0,
            [ColorKey] = playerColorId,
            [RegionKey] = preferedRegion,
            [StartCounterKey] = AppStartCounter,
            [StartTimeKey] = Helpers.UnixTimestampFromDateTime(LastUtcAppStartTime),
            [PauseTimeKey] = Helpers.UnixTimestampFromDateTime(LastUtcAppPauseTime),
        };
    }

    /// <summary>Loads the options from a record, or from the preferences when it is null.</summary>
    public void LoadValues(JSONObject? json)
    {
        bool isRecord = json is not null;
        // The preferences are read only when there is no record. A key that a record lacks yields
        // the fallback, which is the current value for all options but the region, where it is
        // Region.Best.
        int Read(string key, int missing) => json?.GetInt(key, missing) ?? Preferences.GetInt(key, missing);

        int quality = Read(QualityKey, isRecord ? (int)currentQuality : (int)Enums.Quality.Medium);
        // Goes through the property so that the frame rate limit follows. A number that the enum
        // does not define becomes Medium.
        CurrentQuality = Enum.IsDefined((Enums.Quality)quality) ? (Enums.Quality)quality : Enums.Quality.Medium;
        languageId = Read(LanguageKey, isRecord ? LanguageId : 0);
        // Sets the field, not the property, so loading does not raise OnNotificationStateChanged.
        isNotificationActivate = Read(NotificationKey, isNotificationActivate ? 1 : 0) != 0;
        PlayerColorId = Read(ColorKey, isRecord ? playerColorId : 0);
        PreferedRegion = Read(RegionKey, Region.Best);
        if (json is null)
            return;
        AppStartCounter = json.GetInt(StartCounterKey);
        LoadTime(json, StartTimeKey);
        LoadTime(json, PauseTimeKey);
    }

    private static void LoadTime(JSONObject json, string key)
    {
        // When no time is found in the record, the stored one stays.
        if (SavedTime.Find(json, key) is { } time)
            SetTime(key, time);
    }

    /// <summary>
    /// The current time stands in when no stored time is found, but it is not saved here.
    /// </summary>
    private static DateTime GetTime(string key) =>
        SavedTime.Find(Preferences.GetLong(key)) ?? TimeController.GetServerOrLocalUtcTime();

    private static void SetTime(string key, DateTime time) =>
        Preferences.Set(key, Helpers.UnixTimestampFromDateTime(time));
}
