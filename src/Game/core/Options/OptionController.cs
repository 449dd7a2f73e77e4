namespace Marchwyn.Core;

/// <summary>What the player has chosen: language, quality, region, colour.</summary>
public sealed partial class OptionController : Component
{
    private const int NoRegion = 4;

    public delegate void OnNotificationStateChangedHandler(bool isEnabled);

    public static event OnNotificationStateChangedHandler? OnNotificationStateChanged;

    private int playerColorId;
    private int preferedRegion = NoRegion;

    public static OptionController Instance { get; private set; }

    public Enums.Quality CurrentQuality { get; set; }
    public bool IsNotificationActivate { get; set; } = true;

    /// <summary>The place in the list of languages.</summary>
    public int LanguageId { get; set; }

    public int PlayerColorId
    {
        get => playerColorId;
        set
        {
            playerColorId = value;
            Preferences.Set("PlayerColorId", value);
        }
    }

    /// <summary>Another region takes effect at once.</summary>
    public int PreferedRegion
    {
        get => preferedRegion;
        set
        {
            if (preferedRegion == value)
                return;
            preferedRegion = value;
            NetworkController.Instance.ConnectToNetwork(true);
        }
    }

    public int AppStartCounter
    {
        get => Preferences.GetInt("AppStartCounter");
        set => Preferences.Set("AppStartCounter", value);
    }

    public DateTime LastUtcAppStartTime { get; set; }
    public DateTime LastUtcAppPauseTime { get; set; }

    public void ChangeLanguage(int newLanguageId)
    {
    }

    public void ChangePlayerColor(int id) => PlayerColorId = id;

    public void ChangePreferedRegion(int code) => PreferedRegion = code;

    /// <summary>The device can let all bots think as well as they can.</summary>
    public bool IsSmartAiEnabled() => CurrentQuality == Enums.Quality.High;

    public void IncreaseQualitySettings()
    {
    }

    public void LowerQualitySettings()
    {
    }

    public void CheckDevicePerformance()
    {
    }

    public JSONObject SaveValues() => new();

    public void LoadValues(JSONObject? json)
    {
    }

    protected override void Created() => Instance = this;
}
