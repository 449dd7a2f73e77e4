namespace Marchwyn.Profile;

/// <summary>Keeps the player's progress on this device.</summary>
public sealed partial class SaveController : Component
{
    public delegate void SaveGameLoadedHandler();

    public static event SaveGameLoadedHandler? OnSaveGameLoaded;

    public static SaveController Instance { get; private set; }

    private bool isLoaded;

    /// <summary>Gives every controller back what it kept.</summary>
    public void LoadSave()
    {
        OptionController.Instance.LoadValues(null);
        GameController.Instance.LoadValues(null);
        GameState.Instance.LoadValues();
        if (GameState.Instance.DeviceId.Length == 0)
            GameState.Instance.LoadDeviceID();
        isLoaded = true;
        DebugController.Log("Game Loaded!");
        OnSaveGameLoaded?.Invoke();
    }

    public void Save()
    {
        if (!isLoaded)
            return;
        OptionController.Instance.SaveValues();
        GameController.Instance.SaveValues();
        GameState.Instance.SaveValues();
        Preferences.Flush();
    }

    protected override void Created() => Instance = this;
}
