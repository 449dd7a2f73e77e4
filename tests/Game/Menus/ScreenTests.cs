/*
 * Drives the game's menus and popups through a MenuWorld and checks the order in which they
 * announce their changes. The constructor hooks events of both UI controllers and turns each one
 * into a short string in events, so a test can compare a whole sequence at once. Tests tap object
 * paths, press keys or call the controllers, and move time on with world.Advance where an opening
 * or an input lock depends on it. A missing, extra or reordered event fails the comparison.
 */
namespace Marchwyn.Tests.Game.Menus;

using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.UI;
using Xunit;

public sealed class ScreenTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance for each test case, so world and events start fresh. This
    /// initializer runs before the constructor body, so the world exists when the handlers are
    /// attached.
    /// </summary>
    private readonly MenuWorld world = new();
    private readonly List<string> events = [];

    private static MainUIController Menus => MainUIController.Instance;
    private static UIFeedbackController Popups => UIFeedbackController.Instance;

    public ScreenTests()
    {
        MainUIController.OnGameScreenChanged += screen => events.Add($"{screen}");
        MainUIController.OnSceneLoaded += () => events.Add("shown");
        MainUIController.OnGoBackToMainMenu += () => events.Add("back");
        UIFeedbackController.OnFeedbackScreenChanged += popup => events.Add($"popup {popup}");
        UIFeedbackController.OnFeedbackScreenOpened += () => events.Add("opened");
        UIFeedbackController.OnFeedbackScreenClosed += () => events.Add("closed");
    }

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_bar_leads_to_each_screen()
    {
        Assert.True(Menus.IsAfterAppStart());
        world.Tap("panelButtonBar/Tabs/Heroes");
        Assert.Equal(GameScreen.Hero, MenuWorld.Screen);
        world.Tap("panelButtonBar/Tabs/Shop");
        world.Tap("panelTopBar/Settings");
        world.Tap("panelButtonBar/Tabs/Home");

        // Each switch gives the screen's name and then "shown". Going Home puts "back" in front,
        // which the earlier taps do not.
        Assert.Equal(["Hero", "shown", "Shop", "shown", "Settings", "shown", "back", "MainScreen", "shown"], events);
        Assert.False(Menus.IsAfterAppStart());
    }

    [Fact]
    public void Rehearsing_what_screens_create_leaves_nothing_behind()
    {
        // Runs before the inventory is taken, so whatever validation loads counts in both
        // snapshots and is not mistaken for a leftover of the rehearsal.
        World.Current.Content.ValidateAll(); // as the window does before it opens
        var before = MenuWorld.Inventory();
        var rehearsal = new Rehearsal(World.Current);
        Assert.False(rehearsal.HasEnded);

        while (!rehearsal.HasEnded)
            rehearsal.Continue();

        Assert.Equal(before, MenuWorld.Inventory());
    }

    [Fact]
    public void Screens_wait_for_each_other()
    {
        // This call names two screens: MatchResult is announced at once, MatchResultLiveMission
        // only as time passes, with one "shown" for the pair. The three later calls queue up and
        // run in call order, and the separate MatchResultLiveMission gets no "shown" of its own
        // before Hero follows.
        Menus.OpenScreen(GameScreen.MatchResult, GameScreen.MatchResultLiveMission, true);
        Menus.OpenScreen(GameScreen.Settings);
        Menus.OpenScreen(GameScreen.MatchResultLiveMission);
        Menus.OpenScreen(GameScreen.Hero);
        Assert.Equal(["MatchResult"], events);
        world.Advance(2);

        Assert.Equal(
            [
                "MatchResult",
                "MatchResultLiveMission",
                "shown",
                "Settings",
                "shown",
                "MatchResultLiveMission",
                "Hero",
                "shown",
            ],
            events
        );
        Assert.False(Scenes.IsLoaded("MatchResult_Scene"));
    }

    [Fact]
    public void A_failure_on_the_way_does_not_freeze_the_menus()
    {
        static void Fail(GameScreen screen) => throw new InvalidOperationException("a failing handler");
        // The recording handler was attached first, so "Hero" is noted before Fail throws. The
        // exception must not leave OpenScreen, or the test would end there.
        MainUIController.OnGameScreenChanged += Fail;
        Menus.OpenScreen(GameScreen.Hero);
        MainUIController.OnGameScreenChanged -= Fail;

        // No time passes after the failure, so the menus have to accept the next screen right
        // away.
        Menus.OpenScreen(GameScreen.Settings);

        Assert.Equal("shown", events[^1]);
        Assert.True(Menus.PanelSettings.IsActive);
    }

    [Fact]
    public void Escape_asks_before_the_game_ends()
    {
        bool hasQuit = false;
        World.Current.QuitRequested += () => hasQuit = true;
        world.Tap("panelTopBar/Settings");
        world.Press("Escape");
        Assert.False(Popups.IsAnyFeedbackScreenOpen());
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);

        // On the main screen Escape opens the question instead of going back. The half second
        // matters, because a popup ignores input just after it opens.
        world.Press("Escape");
        world.Advance(0.5);
        Assert.Equal(FeedbackScreen.ExitGame, Popups.CurrentFeedbackScreen);
        // the popup blocks input to the menus
        world.Tap("panelButtonBar/Tabs/Heroes");
        Assert.Equal(GameScreen.MainScreen, MenuWorld.Screen);
        world.Tap("goWindow/Close");
        Assert.False(Popups.IsAnyFeedbackScreenOpen() || hasQuit);

        world.Press("Escape");
        world.Advance(0.5);
        world.Tap("goWindow/Content/Buttons/Ok");
        Assert.True(hasQuit);
    }

    [Fact]
    public void There_is_one_popup_at_a_time()
    {
        Popups.OpenFeedbackScreen(FeedbackScreen.ServerProblem);
        // This request comes while the first popup is still opening and is dropped. Once
        // ServerProblem is open, the same request closes it and takes its place.
        Popups.OpenFeedbackScreen(FeedbackScreen.FriendMatch);
        world.Advance(0.5);
        Assert.Equal(["popup ServerProblem", "opened"], events);

        events.Clear();
        Popups.OpenFeedbackScreen(FeedbackScreen.FriendMatch);
        world.Advance(0.5);
        Assert.Equal(["popup None", "closed", "popup FriendMatch", "opened"], events);
        Assert.False(Scenes.IsLoaded("StandardFeedback_Scene"));

        events.Clear();
        // This kind has no screen to open: the current popup closes, None is announced again and
        // no "opened" follows. The ChangeLog step then shows that popups still open afterwards.
        Popups.OpenFeedbackScreen(FeedbackScreen.NotFullyEquiped, "no screen");
        Assert.Equal(["popup None", "closed", "popup None"], events);

        events.Clear();
        Popups.OpenFeedbackScreen(FeedbackScreen.ChangeLog);
        Assert.Equal(["popup ChangeLog", "opened"], events);
    }

    [Theory]
    [InlineData("Escape", 0.04, true)] // the popup opens before the release
    [InlineData("Escape", 0.2, true)]
    [InlineData("Escape", 0.6, false)]
    [InlineData("Ok", 0.2, true)]
    [InlineData("Ok", 0.6, false)]
    public void A_popup_that_opens_under_a_press_stays_open(string input, double pause, bool stays)
    {
        // The first popup serves to leave the pointer on Ok, so that the second one opens right
        // under it.
        Popups.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
        world.Advance(1);
        world.Tap("goWindow/Content/Buttons/Ok"); // the pointer stays there
        world.Advance(2);

        Popups.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
        world.Advance(pause);
        if (input == "Escape")
            world.Press(input);
        else
            world.Tap("goWindow/Content/Buttons/Ok");

        Assert.Equal(stays, Popups.IsAnyFeedbackScreenOpen());
    }

    /// <summary>
    /// At 0.5 seconds after the close both answers are ignored and Settings stays. At 0.7 Escape
    /// leads to MainScreen, and the tap then goes on from there to Hero.
    /// </summary>
    [Theory]
    [InlineData(0.5, GameScreen.Settings, GameScreen.Settings)]
    [InlineData(0.7, GameScreen.MainScreen, GameScreen.Hero)]
    public void What_a_popup_uncovers_by_closing_takes_no_late_press(
        double pause,
        GameScreen afterEscape,
        GameScreen afterTap
    )
    {
        world.Tap("panelTopBar/Settings");
        Assert.Equal(afterEscape, CloseAndAnswer(() => world.Press("Escape")));
        Assert.Equal(afterTap, CloseAndAnswer(() => world.Tap("panelButtonBar/Tabs/Heroes")));

        GameScreen CloseAndAnswer(Action answer)
        {
            Popups.OpenFeedbackScreen(FeedbackScreen.ConnectionLost);
            world.Advance(2);
            Popups.CloseFeedbackScreen();
            world.Advance(pause);
            answer();
            return MenuWorld.Screen;
        }
    }

    /// <summary>
    /// Enum.GetValues sorts by value, so the order of the expected list matters. Kinds for which
    /// Find returns null fail the pattern and drop out.
    /// </summary>
    [Fact]
    public void Only_popups_that_nothing_opens_lack_their_scene() =>
        Assert.Equal(
            [FeedbackScreen.MatchResultReward, FeedbackScreen.FriendInviteProcessing],
            Enum.GetValues<FeedbackScreen>()
                .Where(static kind =>
                    PopupDefinition.Find(kind) is { } popup && !World.Current.Content.HasScene(popup.SceneName)
                )
        );

    [Theory]
    [InlineData(FeedbackScreen.ExitGame, true)]
    [InlineData(FeedbackScreen.AllowNotifications, true)]
    [InlineData(FeedbackScreen.OverrideWithCloudSave, true)]
    [InlineData(FeedbackScreen.ConnectionLost, false)]
    [InlineData(FeedbackScreen.ServerProblem, false)]
    [InlineData(FeedbackScreen.ForceUpdate, false)]
    [InlineData(FeedbackScreen.ShopPurchaseError, false)]
    [InlineData(FeedbackScreen.ShopPurchaseRestore, false)]
    public void A_standard_popup_has_something_to_say(FeedbackScreen popup, bool isQuestion)
    {
        Popups.OpenFeedbackScreen(popup);
        world.Advance(0.5);

        var panel = Scenes.Find<UIFeedbackStandardPanel>()!; // it is open
        Assert.Equal(isQuestion, panel.CloseButton.IsActive);
        // The pattern needs a space, ! or ? before the first full stop, so a bare key such as
        // "League.Division" fails while "Exit now?" passes.
        Assert.All(
            [panel.TitleText.Value, panel.DescriptionText.Value],
            static text => Assert.Matches(@"^[^.]+( |!|\?)", text)
        );
    }

    [Fact]
    public void Without_a_server_the_battle_waits()
    {
        world.Tap("panelMain/Play");
        world.Advance(0.5);

        Assert.Equal(
            (GameScreen.MainScreen, FeedbackScreen.ConnectionLost),
            (MenuWorld.Screen, Popups.CurrentFeedbackScreen)
        );
    }
}
