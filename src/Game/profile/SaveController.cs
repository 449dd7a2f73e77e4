namespace Marchwyn.Profile;

using System.Globalization;

/// <summary>
/// Says when the game's state is written to this device and read from it. Each controller keeps its own part; one that
/// fails leaves the others theirs.
/// </summary>
public sealed class SaveController : Component
{
    private const string PlayedTimeKey = "PlayedTime";

    public delegate void SaveGameLoadedHandler();

    public static event SaveGameLoadedHandler? OnSaveGameLoaded;

    private long ticksTimePlayedInSaveGame;
    private DateTime timeWhenSaveGameWasLoaded;

    public static SaveController Instance { get; private set; }

    /// <summary>Before the first load nothing is saved: it would wipe out what the player has.</summary>
    public bool SavegameLoaded { get; private set; }

    /// <summary>Gives every controller back what it kept.</summary>
    public void LoadSave()
    {
        Guard.Run(this, static () => OptionController.Instance.LoadValues(null));
        Guard.Run(this, static () => GameController.Instance.LoadValues(null));
        Guard.Run(this, static () => GameState.Instance.LoadValues());
        if (GameState.Instance.DeviceId.Length == 0)
            Guard.Run(this, static () => GameState.Instance.LoadDeviceID());

        _ = long.TryParse(
            Preferences.GetText(PlayedTimeKey),
            CultureInfo.InvariantCulture,
            out ticksTimePlayedInSaveGame
        );
        timeWhenSaveGameWasLoaded = DeviceClock.Now;
        DebugController.Log("Game Loaded!");
        SavegameLoaded = true;
        Guard.Raise(this, OnSaveGameLoaded, static tell => tell());
    }

    public void Save()
    {
        if (!SavegameLoaded)
            return;
        Guard.Run(this, static () => OptionController.Instance.SaveValues());
        Guard.Run(this, static () => GameController.Instance.SaveValues());
        Guard.Run(this, static () => GameState.Instance.SaveValues());

        long playedTime = ticksTimePlayedInSaveGame + (DeviceClock.Now - timeWhenSaveGameWasLoaded).Ticks;
        Preferences.Set(PlayedTimeKey, playedTime.ToString(CultureInfo.InvariantCulture));
        Preferences.Flush();
        DebugController.Log("Game saved local!");
    }

    /// <summary>Takes the game that waits in the cloud, or lets it go. A desktop has no cloud, so none ever waits.</summary>
    public void OverrideLocalSaveWithCloud(bool isOverride) { }

    protected override void Created() => Instance = this;

    protected override void AppPaused(bool paused)
    {
        if (paused)
            Save();
    }
}
