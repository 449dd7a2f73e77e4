namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Profile;
using Microsoft.Extensions.Time.Testing;

/// <summary>A new profile on disk, with a clock that the test drives, in a game that can be started again.</summary>
internal sealed class SavedGame : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("profile").FullName;
    private GameWorld world;

    public SavedGame() => Start(loadsSave: true);

    public FakeTimeProvider Clock { get; } = new(new DateTimeOffset(2026, 5, 4, 12, 0, 0, TimeSpan.Zero));

    private string FilePath => Path.Combine(folder, "preferences.json");

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    public void Until(Func<bool> condition) => world.Until(condition);

    /// <summary>Ends the game without a last save, lets the time pass, and starts it again.</summary>
    public void Restart(TimeSpan closedFor = default, Action<JSONObject>? editFile = null, bool loadsSave = true)
    {
        world.Dispose();
        Clock.Advance(closedFor);
        if (editFile is not null)
        {
            var values = ReadFile();
            editFile(values);
            File.WriteAllText(FilePath, values.ToText());
        }
        Start(loadsSave);
    }

    public JSONObject ReadFile() => JSONObject.Parse(File.ReadAllText(FilePath))!; // the file is always whole

    public void Dispose()
    {
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Start(bool loadsSave)
    {
        world = new GameWorld(playerFolder: folder);
        DeviceClock.Provider = Clock;
        if (loadsSave)
            SaveController.Instance.LoadSave();
    }
}
