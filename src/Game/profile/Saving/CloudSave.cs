namespace Marchwyn.Profile;

/// <summary>Fetches and uploads the cloud record, if the platform has saved games and the player switched them on.</summary>
public sealed class CloudSave : Component
{
    private const string SaveGameName = "Marchwyn";

    private bool isSaveGameFetched;
    private long lastLoadedPlayTime;

    public static CloudSave Instance { get; private set; }

    /// <summary>Set by the host; a desktop has none.</summary>
    public static ICloudSaveService? Service { get; set; }

    public static bool IsAvailable => Service is { IsAvailable: true };

    public void RequestSaveGame() => Service?.Load(SaveGameName, HandleSavesFetched);

    /// <summary>Uploads the record, but never over an unseen one or one that was played longer.</summary>
    public void SaveGame(SaveGame saveGame)
    {
        if (Service is not { IsAvailable: true })
            DebugController.Log("Cant save to cloud!");
        else if (isSaveGameFetched && saveGame.PlayedTime >= lastLoadedPlayTime)
            Service.Save(SaveGameName, saveGame.SerializeByteData(), static error => Report(error, "Saved"));
    }

    protected override void Created() => Instance = this;

    protected override void Enabled() => SaveController.OnSaveGameLoaded += HandleOnSaveGameLoaded;

    protected override void Disabled() => SaveController.OnSaveGameLoaded -= HandleOnSaveGameLoaded;

    private static bool Report(string? error, string success)
    {
        DebugController.Log(error is null ? success : "Failed: " + error);
        return error is null;
    }

    private static SaveGame? Read(byte[] data)
    {
        var record = new SaveGame();
        return record.DeserializeByteData(data) ? record : null;
    }

    // a record that arrived before the local save would have nothing to be compared with
    private void HandleOnSaveGameLoaded()
    {
        if (isSaveGameFetched || Service is not { IsAvailable: true } || !SaveController.Instance.IsCloudSaveEnabled())
            return;
        Service.Connect(error =>
        {
            if (Report(error, "Connected!"))
                RequestSaveGame();
        });
    }

    /// <summary>Of conflicting records the longest played wins, and of equal ones the first.</summary>
    private void HandleSavesFetched(IReadOnlyList<byte[]> saves, string? error)
    {
        if (!Report(error, $"{saves.Count} saves loaded"))
            return;
        isSaveGameFetched = true;
        var (data, record) = saves
            .Select(static data => (Data: data, Record: Read(data)))
            .Where(static save => save.Record is { PlayedTime: > 0 })
            .OrderByDescending(static save => save.Record?.PlayedTime)
            .FirstOrDefault();
        lastLoadedPlayTime = record?.PlayedTime ?? 0;
        if (record is null)
        {
            DebugController.Log("You don't have any saved game!");
            return;
        }
        if (saves.Count > 1)
            Service?.Resolve(SaveGameName, data, static failure => Report(failure, "Resolved loaded"));
        SaveController.Instance.LoadCloudSave(record);
    }
}
