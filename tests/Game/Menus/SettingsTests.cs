/*
 * Opens the settings and statistics screens from the top bar, works their controls and checks what
 * is saved or shown. Open taps a button and waits for the screen, and Values reads the statistics
 * rows in order. Shared singletons such as Balancing and PlayerStats supply content, so tests that
 * change them do so before the Open whose result they check.
 */
namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.Brackwell.Sound;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Profile;
using Marchwyn.Services;
using Marchwyn.UI;
using Xunit;

public sealed class SettingsTests : IDisposable
{
    private readonly MenuWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_controls_change_and_save_their_options()
    {
        Open("Settings");
        var menu = MenuWorld.Find<GuiOptionMenu>();
        Assert.False(menu.GoNotificationEntry.IsActive || MenuWorld.Find<UIStatisticsScreen>().ToggleSocial.IsRunning);

        world.Tap("MusicRow/Music");
        world.Tap("EffectsRow/Effects");
        menu.ActionChangeRegion(menu.RegionDropdown.Options.IndexOf("Australia"));
        menu.ActionVideoQualitySettingsDropdownUsed(menu.VideoSettingsQualityDropdown.Options.IndexOf("Fast"));

        var audio = AudioLocator.GetAudio();
        // Reads the options back, so the asserts see what was saved and not just what the taps
        // left in memory. One tap on Effects turns off both effect switches.
        audio.LoadValues();
        Assert.False(audio.MusicEnabled || audio.EffectsEnabled || audio.UiEffectsEnabled);
        Assert.Equal(5, Preferences.GetInt("PreferedRegion"));
        Assert.Equal(Enums.Quality.Low, OptionController.Instance.CurrentQuality);
    }

    [Fact]
    public void Escape_closes_an_open_list_before_the_settings()
    {
        Open("Settings");
        var regions = MenuWorld.Find<GuiOptionMenu>().RegionDropdown;
        regions.Open();

        world.Press("Escape");
        Assert.Equal((false, GameScreen.Settings), (regions.IsOpen, MenuWorld.Screen));
        world.Press("Escape");
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
    }

    [Fact]
    public void Only_links_to_web_pages_are_shown()
    {
        List<string> opened = [];
        WebLinks.Browser = address => opened.Add(address.AbsoluteUri);
        Balancing.Instance.UrlTermsOfUse = "https://example.org/terms";
        Balancing.Instance.UrlAboutUs = "file:///bin/sh";

        Open("Settings");
        var links = MenuWorld.Find<UIAppInfoButtons>();
        world.Tap("Links/Terms");
        // The file address hides its button, so the action is called directly: it must refuse the
        // address as well.
        links.ActionAboutUs();

        Assert.Equal(
            ["Terms"],
            links.Object.Children.Where(static link => link.IsActive).Select(static link => link.Name)
        );
        Assert.Equal(["https://example.org/terms?lang=en"], opened);
    }

    [Fact]
    public void The_statistics_button_shows_the_current_counts()
    {
        Open("Statistics");
        world.Press("Escape");
        var stats = PlayerStats.Instance;
        (stats.EnemiesAnnihilated, stats.TotalPlaytimeInSeconds, stats.TotalDistanceWalked) = (12345, 90061, 1000);

        // The screen was already open once, so this second opening has to read the counts anew.
        // 90061 seconds are 1 day, 1 hour, 1 minute and 1 second, and a distance of 1000 becomes
        // "1,00 km".
        Open("Statistics");

        Assert.Equal(["12.345", "0", "0", "0", "None yet", "1:01:01:01", "1,00 km"], Values().SkipLast(1));
    }

    /// <summary>
    /// The count at the start is 300, so 550 shows 250, while 100 lies below the start and shows 0.
    /// The gold competition ignores missions and adds a ninth row.
    /// </summary>
    [Theory]
    [InlineData(PlayerStatsType.LiveMissionsWon, 550u, "250 / 200", 8)]
    [InlineData(PlayerStatsType.LiveMissionsWon, 100u, "0 / 200", 8)]
    [InlineData(PlayerStatsType.TotalCollectedGold, 550u, "0 / 200", 9)] // has no row otherwise
    public void A_competition_comes_first_and_counts_from_its_start(
        PlayerStatsType type,
        uint won,
        string shown,
        int rows
    )
    {
        var tuning = Balancing.Instance;
        (tuning.CompetitionType, tuning.CompetitionTarget) = (type, 200);
        (tuning.CompetitionStartUnixTimestamp, tuning.CompetitionEndUnixTimestamp) = (1, int.MaxValue);
        // The start count must be set before InitCompetition and the later one after it, or there
        // would be no difference to show.
        PlayerStats.Instance.LiveMissionsWon = 300;
        CompetitionController.Instance.InitCompetition();
        PlayerStats.Instance.LiveMissionsWon = won;

        Open("Statistics");

        Assert.Equal((shown, rows), (Values()[0], Values().Count));
    }

    [Fact]
    public void The_last_of_many_statistics_can_be_scrolled_to()
    {
        Open("Statistics");
        var table = MenuWorld.Find<UIStatsMainMenu>();
        table.FillStatsTable([.. Enumerable.Repeat(PlayerStatsType.OwnArmyAnnihilated, 20)]);
        world.Advance();
        var view = table.Object.GetInParents<ScrollView>()!; // the page has one

        view.NormalizedPosition = Vector2.One;
        world.Advance();

        var last = table.Object.GetAllInChildren<GuiPlayerStatsEntry>()[^1].Object;
        // Converts the row's position into the view's own space, where its Y must fall inside the
        // visible range.
        Assert.InRange(view.Object.ToLocal(last.Position).Y, view.Rect.Min.Y, view.Rect.Max.Y);
    }

    /// <summary>
    /// A row without a value text gives null and still counts as a row.
    /// </summary>
    private static List<string?> Values() =>
        MenuWorld
            .Find<UIStatsMainMenu>()
            .Object.GetAllInChildren<GuiPlayerStatsEntry>()
            .ConvertAll(static row => row.Value?.Value);

    private void Open(string button)
    {
        world.Tap("panelTopBar/" + button);
        world.Advance(0.4);
    }
}
