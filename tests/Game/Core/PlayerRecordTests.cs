/*
 * Checks what the game remembers about a player and a device between starts. Saving, changing the
 * live objects and loading again stand in for a restart, so a value that survives must have come
 * from the preferences. Other tests damage single entries, or move the time of the last pause, to
 * see what the game makes of them.
 */
namespace Marchwyn.Tests.Game.Core;

using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Profile;
using Xunit;

/// <summary>The player data that persists between starts.</summary>
public sealed class PlayerRecordTests : IDisposable
{
    private readonly GameWorld world = new();

    private static GameState Identity => GameState.Instance;
    private static OptionController Options => OptionController.Instance;

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The weaker of the two figures decides: two cores give Low even with 8000 megabytes, and six
    /// cores with 1024 do so as well.
    /// </summary>
    [Theory]
    [InlineData(2, 8000, Enums.Quality.Low)]
    [InlineData(4, 3000, Enums.Quality.Medium)]
    [InlineData(4, 1024, Enums.Quality.Low)]
    [InlineData(6, 3000, Enums.Quality.High)]
    [InlineData(6, 1500, Enums.Quality.Medium)]
    [InlineData(6, 1024, Enums.Quality.Low)]
    public void The_first_quality_fits_the_device(int cores, int megabytes, Enums.Quality quality) =>
        Assert.Equal(quality, OptionController.Classify(cores, megabytes));

    [Fact]
    public void The_players_own_choices_outlast_a_restart()
    {
        // A save before the first load must write nothing, or it would replace a stored record
        // with defaults.
        SaveController.Instance.Save();
        Assert.False(Preferences.Has("PlayedTime"));
        SaveController.Instance.LoadSave();
        var (device, password) = (Identity.DeviceId, Identity.GeneratePassword());
        // Neither the device id nor the password may contain the readable unique id.
        Assert.DoesNotContain(Helpers.GetUniqueID(), device + password);
        Identity.RegisteredAt = new DateTime(2026, 5, 1, 0, 0, 0, DateTimeKind.Utc);
        Options.CurrentQuality = Enums.Quality.Low;
        // An index beyond the list ends at the last language, as the check against Count - 1
        // shows.
        Options.ChangeLanguage(99);
        SaveController.Instance.Save();

        (Identity.DeviceId, Identity.Password, Identity.RegisteredAt) = ("", "", DateTime.MinValue);
        Options.CurrentQuality = Enums.Quality.High;
        SaveController.Instance.LoadSave();

        Assert.Equal(
            (device, password, 2026),
            (Identity.DeviceId, Identity.GeneratePassword(), Identity.RegisteredAt.Year)
        );
        // The frame rate of 30 belongs to Low quality, so loading must also apply the setting and
        // not merely store it.
        Assert.Equal(
            (Enums.Quality.Low, Texts.Languages.Count - 1, 30),
            (Options.CurrentQuality, Options.LanguageId, World.Current.MaxFrameRate)
        );
    }

    [Fact]
    public void A_broken_part_of_a_save_leaves_the_rest_whole()
    {
        // Unfinished JSON and an undefined quality value; each falls back to its own default while
        // the 5 points beside them are still read.
        Preferences.Set("state", "[1, 2");
        Preferences.Set("QualitySettings", 77);
        Preferences.Set("LeaguePointsToAddToUser", 5);
        bool isLoaded = false;
        // Added before the listener that sets the flag, which therefore runs only if this
        // exception is contained.
        SaveController.OnSaveGameLoaded += static () => throw new InvalidOperationException("a listener's own mistake");
        SaveController.OnSaveGameLoaded += () => isLoaded = true;

        SaveController.Instance.LoadSave();

        Assert.True(isLoaded);
        Assert.Equal(
            (GameState.Unregistered, Enums.Quality.Medium, 5u),
            (Identity.UserIdFromServer, Options.CurrentQuality, GameController.Instance.UnbookedLeaguePoints)
        );
    }

    [Theory]
    [InlineData(29, 0)]
    [InlineData(31, 1)]
    public void A_long_pause_counts_as_a_new_start(int minutes, int starts)
    {
        world.Advance();
        int before = Options.AppStartCounter;
        World.Current.Pause(true);
        // Set between pause and resume, because resuming compares this time with the present; the
        // limit lies between 29 and 31 minutes.
        Options.LastUtcAppPauseTime = DateTime.UtcNow.AddMinutes(-minutes);
        World.Current.Pause(false);

        Assert.Equal(starts, Options.AppStartCounter - before);
    }
}
