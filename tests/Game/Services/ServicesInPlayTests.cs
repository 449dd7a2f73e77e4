/*
 * Plays through the places where the game meets analytics and reminders. The analytics tests put a
 * recording sink in place and compare the events it receives with what happened in the match. The
 * start of a match is held back until the kind of match is known, and the end is reported only for
 * a match that had a start. The last test opens the settings with and without a reminder service.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Core;
using Marchwyn.Services;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Profile;
using Marchwyn.UI;
using Xunit;

public sealed class ServicesInPlayTests
{
    /// <summary>
    /// Both matches run in the same world, so that a count carried over from the first would show
    /// in the second.
    /// </summary>
    [Fact]
    public void Each_match_reports_its_start_and_its_end_with_its_own_counts()
    {
        using var server = new StubHttpServer(static _ => "{}"u8.ToArray());
        using var world = new MenuWorld(server.Port);
        var sink = new RecordingSink();

        foreach (int respawns in new[] { 2, 0 })
        {
            // left over from a match that reports no end
            AnalyticsController.Instance.RevengeCounter++;
            // The start has to drop the leftover count: otherwise the ends would report at least 3
            // and 1 instead of 2 and 0.
            MainUIController.Instance.CheckAndStartBattle("", doNotAskForEquipAgain: true);
            world.Until(GameScreen.Battle);
            world.Advance(1);
            AnalyticsController.Instance.RevengeCounter += respawns;
            GameController.Instance.CancelGame(true, false);
            world.Until(GameScreen.MatchResult);
            world.Advance(3);
            MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
            world.Advance(1);
        }

        // A start carries no revenge count, which prints as nothing and leaves the space at the
        // end of its line.
        Assert.Equal(
            [
                "battleStart leagueMatchCreated ",
                "battleEnd leagueMatchCreated 2",
                "battleStart leagueMatchCreated ",
                "battleEnd leagueMatchCreated 0",
            ],
            from sent in sink.Events
            where sent.Name.StartsWith("battle", StringComparison.Ordinal)
            select $"{sent.Name} {sent.Parameters.GetText("gameType")} {sent.Parameters["takeRevenge"]}"
        );
    }

    [Fact]
    public void The_start_of_a_match_waits_for_its_room()
    {
        using var game = new SavedGame();
        var sink = new RecordingSink();

        AnalyticsController.Instance.TrackBattleStarted();
        // Setting the type is what releases the waiting event, so it carries this value.
        AnalyticsController.Instance.BattleStartType = "leagueMatchJoined";

        Assert.Equal("leagueMatchJoined", sink.Single("battleStart").GetText("gameType"));
    }

    /// <summary>
    /// The type is never set here, so the start stays unsent, and the end must not be reported
    /// without it.
    /// </summary>
    [Fact]
    public void A_search_that_found_no_room_reports_no_match()
    {
        using var game = new SavedGame();
        var sink = new RecordingSink();

        AnalyticsController.Instance.TrackBattleStarted();
        AnalyticsController.Instance.TrackBattleEnded();

        Assert.Empty(sink.Events);
    }

    [Fact]
    public void The_settings_have_a_switch_for_reminders_only_where_they_can_be_shown()
    {
        using var world = new MenuWorld();
        Open(GameScreen.Settings);
        Assert.False(MenuWorld.Find<GuiOptionMenu>().GoNotificationEntry.IsSelfActive);

        _ = new FakeLocalNotifications();
        // Going to the main screen and back opens the settings anew, now with a service present.
        Open(GameScreen.MainScreen);
        Open(GameScreen.Settings);
        // The switch begins as on, so the first tap turns it off and the second on. The stored
        // option and the toggle on the page must agree after each.
        foreach (bool isOn in new[] { false, true })
        {
            world.Tap("NotificationsRow/Notifications");
            world.Advance(1);
            Assert.Equal(isOn, OptionController.Instance.IsNotificationActivate);
            Assert.Equal(isOn, MenuWorld.Find<GuiOptionMenu>().NotificationToggle.IsOn);
        }

        void Open(GameScreen screen)
        {
            MainUIController.Instance.OpenScreen(screen);
            world.Advance(1);
        }
    }
}
