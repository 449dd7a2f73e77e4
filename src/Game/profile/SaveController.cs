namespace Marchwyn.Profile;

using System.Globalization;

/// <summary>
/// Saves and loads the game state. Each controller handles its own part, and a failure in one does not affect the
/// others.
/// </summary>
public sealed class SaveController : Component
{
    private const string PlayedTimeKey = "PlayedTime";

    public delegate void SaveGameLoadedHandler();

    public static event SaveGameLoadedHandler? OnSaveGameLoaded;

    private static int openCommits;

    private long ticksTimePlayedInSaveGame;
    private DateTime timeWhenSaveGameWasLoaded;

    public static SaveController Instance { get; private set; }

    /// <summary>Nothing is saved until this is set, because it would overwrite the player's progress.</summary>
    public bool SavegameLoaded { get; private set; }

    /// <summary>Loads every controller's saved values.</summary>
    public void LoadSave()
    {
        SafeCall.Run(this, static () => OptionController.Instance.LoadValues(null));
        SafeCall.Run(this, static () => GameController.Instance.LoadValues(null));
        SafeCall.Run(this, static () => GameState.Instance.LoadValues());
        if (GameState.Instance.DeviceId.Length == 0)
            SafeCall.Run(this, static () => GameState.Instance.LoadDeviceID());

        _ = long.TryParse(
            Preferences.GetText(PlayedTimeKey),
            CultureInfo.InvariantCulture,
            out ticksTimePlayedInSaveGame
        );
        timeWhenSaveGameWasLoaded = DeviceClock.Now;
        DebugController.Log("Game Loaded!");
        SavegameLoaded = true;
        SafeCall.Raise(this, OnSaveGameLoaded, static handler => handler());
    }

    /// <summary>Makes a change of belongings and saves it as one step. Nested commits join the outermost one.</summary>
    public static void Commit(Action change)
    {
        openCommits++;
        try
        {
            change();
        }
        finally
        {
            if (--openCommits == 0 && Instance.Exists())
                Instance.Save();
        }
    }

    public void Save()
    {
        if (!SavegameLoaded || openCommits > 0)
            return;
        SafeCall.Run(this, static () => OptionController.Instance.SaveValues());
        SafeCall.Run(this, static () => GameController.Instance.SaveValues());
        SafeCall.Run(this, static () => GameState.Instance.SaveValues());

        long playedTime = ticksTimePlayedInSaveGame + (DeviceClock.Now - timeWhenSaveGameWasLoaded).Ticks;
        Preferences.Set(PlayedTimeKey, playedTime.ToString(CultureInfo.InvariantCulture));
        Preferences.Flush();
        DebugController.Log("Game saved local!");
    }

    /// <summary>Accepts or discards a pending cloud save. A desktop never has one.</summary>
    public void OverrideLocalSaveWithCloud(bool isOverride) { }

    protected override void Created() => Instance = this;

    protected override void AppPaused(bool paused)
    {
        if (paused)
            Save();
    }
}
