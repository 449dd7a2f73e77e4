/*
 * Runs the real game on a virtual screen and judges it from outside, by its output lines, its exit
 * code and the pixels shown. Input comes from tools such as xdotool and wmctrl. The tests share
 * one screen through the class fixture, so whatever a test changes there, like the keyboard
 * layout, it has to put back. WaitFor uses up the lines it reads, so a test must wait for texts in
 * the order in which the game writes them.
 */
namespace Marchwyn.Tests.Window;

using Xunit;

public sealed class GameWindowTests : IClassFixture<VirtualScreen>
{
    // an address without a server: these tests need none, and it must not outlive them
    private static readonly string[] Alone = ["--server", "127.0.0.1"];

    private readonly VirtualScreen screen;

    public GameWindowTests(VirtualScreen screen)
    {
        // In the constructor the skip covers each test of the class, before a game is started.
        Assert.SkipUnless(screen.IsAvailable, "there is no virtual screen on this machine");
        this.screen = screen;
    }

    [Fact]
    public void The_window_shows_the_game_follows_its_size_and_closes()
    {
        using var game = new GameProcess(screen, [.. Alone, "--scene", "widgets"]);
        game.WaitFor("images are baked for 1280 x 720");
        game.WaitFor("first picture");
        // The output line alone doesn't prove that pixels have reached the screen, so this polls
        // until there are more than 100 colours.
        Assert.True(SpinWait.SpinUntil(() => screen.CountColors() > 100, Patience.Limit), "the screen stays empty");

        // The numbers after -e are gravity, x, y, width and height, so the window moves to 0, 0
        // and becomes 1000 x 700.
        screen.Run("wmctrl", "-r", "Marchwyn", "-e", "0,0,0,1000,700");
        game.WaitFor("1000 x 700");
        screen.Run("xdotool", "key", "F11");
        game.WaitFor("1600 x 900");
        screen.Run("xdotool", "key", "alt+Return");
        // The line that answered the first resize is already used up, so this needs a further one,
        // written after leaving the full screen.
        game.WaitFor("1000 x 700");

        screen.Run("wmctrl", "-c", "Marchwyn");
        Assert.Equal(0, game.WaitForExit());
    }

    [Fact]
    public void A_graphics_card_draws_the_same_picture_as_the_processor()
    {
        // for this driver the game draws as for a real card
        using var cardScreen = new VirtualScreen { Driver = "softpipe" };
        using var onCard = new GameProcess(cardScreen, [.. Alone, "--scene", "widgets"]);
        using var onProcessor = new GameProcess(screen, [.. Alone, "--scene", "widgets"]);
        string choice = onCard.WaitFor("the window is drawn by");
        // WaitFor returns the whole line, which names the driver and ends with the painter.
        // Without the driver's name there is nothing to compare, so the test is skipped, not
        // failed.
        Assert.SkipUnless(choice.Contains(cardScreen.Driver), "this machine's Mesa lacks that driver");
        Assert.EndsWith("GraphicsCardPainter", choice);
        Assert.EndsWith("ProcessorPainter", onProcessor.WaitFor("the window is drawn by"));
        onCard.WaitFor("first picture");
        onProcessor.WaitFor("first picture");

        int differences = 0;
        // Two screens that are still empty would be equal as well, so the colours are counted
        // first and the pixels compared only after that. Fewer than 100 different pixels pass as
        // the same picture.
        bool isSame = SpinWait.SpinUntil(
            () => screen.CountColors() > 100 && (differences = screen.CountDifferences(cardScreen)) < 100,
            Patience.Limit
        );

        Assert.True(isSame, $"{differences} pixels have another colour");
    }

    [Theory]
    [InlineData("ru", 25)] // has no W: the key in its place counts
    [InlineData("fr", 52)] // has one elsewhere
    public void Letter_keys_work_on_every_keyboard(string layout, int keyOfW)
    {
        // the scene waits for a server
        using var game = new GameProcess(screen, "--port", $"{Ports.Free()}", "--scene", "results");
        game.WaitFor("first picture");
        // The layout changes while the game is already running, so the game has to follow the
        // switch.
        screen.Run("setxkbmap", layout);

        // W shows a season's result; its button lies over the home screen's bar
        bool isShown = SpinWait.SpinUntil(
            () =>
            {
                // A number is pressed as a keycode, which names the physical key whatever the
                // layout prints on it. The press is repeated in each round until the button shows
                // up.
                screen.Run("xdotool", "key", $"{keyOfW}");
                Thread.Sleep(500);
                return screen.GetColor(1045, 676) is { R: > 200, B: < 100 };
            },
            Patience.Limit
        );

        // Comes before the assertion, so that a failure doesn't leave the foreign layout to the
        // tests that follow.
        screen.Run("setxkbmap", "us");
        Assert.True(isShown, "the game doesn't hear the key");
    }

    /// <summary>
    /// Both texts have their mistake in the third line, the unknown element and the note H4, hence
    /// the ":3:" in the expected message.
    /// </summary>
    [Theory]
    [InlineData("scenes/Later.xml", "<scene>\n  <object>\n    <Nonsense />\n  </object>\n</scene>")]
    [InlineData("sounds/menus/later.xml", "<sound>\n  <part />\n  <part notes=\"H4\" />\n</sound>")]
    public void A_mistake_in_any_content_file_stops_the_start_with_its_place(string file, string text)
    {
        string content = Directory.CreateTempSubdirectory("content").FullName;
        Write("scenes/Start.xml", "<scene />");
        Write(file, text);

        using var game = new GameProcess(screen, [.. Alone, "--content", content]);

        game.WaitFor($"{file}:3: ");
        Assert.Equal(1, game.WaitForExit());
        Directory.Delete(content, recursive: true);

        void Write(string name, string lines)
        {
            string path = Path.Combine(content, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!); // the path has a folder
            File.WriteAllText(path, lines);
        }
    }

    [Fact]
    public void A_profile_folder_that_cannot_be_written_stops_the_start_with_a_sentence()
    {
        // a file in the folder's place, since permissions don't stop root
        string folder = Path.Combine(screen.DataFolder, "Marchwyn", "blocked");
        // Only the parent becomes a folder; the next line puts a plain file where the profile
        // folder would go.
        Directory.CreateDirectory(Path.Combine(screen.DataFolder, "Marchwyn"));
        File.WriteAllText(folder, "");

        using var game = new GameProcess(screen, [.. Alone, "--profile", "blocked"]);

        game.WaitFor($"the folder {folder} can't be written to");
        Assert.Equal(1, game.WaitForExit());

        // where nobody sees the console, the sentence is in a box that waits for the player
        string program = Path.Combine(AppContext.BaseDirectory, "Marchwyn.Desktop");
        // With exec the program takes the shell's place, so HasExited and ExitCode below are its
        // own.
        using var clicked = screen.Start("sh", "-c", $"exec '{program}' --profile blocked 2>/dev/null");
        Assert.True(SpinWait.SpinUntil(() => screen.CountColors() > 1, Patience.Limit), "there is no box");
        // Return is pressed again in each round until the process is gone, as the box may not take
        // the first one. PressReturn gives true only so that it can stand before the && here.
        Assert.True(SpinWait.SpinUntil(() => PressReturn() && clicked.HasExited, Patience.Limit));
        Assert.Equal(1, clicked.ExitCode);

        bool PressReturn()
        {
            screen.Run("xdotool", "key", "Return");
            return true;
        }
    }

    [Theory]
    [InlineData("TERM")]
    [InlineData("HUP")]
    public void A_signal_ends_the_game_as_closing_its_window_does(string signal)
    {
        using var game = new GameProcess(screen, [.. Alone, "--scene", "widgets"]);
        game.WaitFor("first picture");

        // GameProcess starts the game through env, which hands its process id on to the program,
        // so the signal reaches the game itself.
        screen.Run("kill", $"-{signal}", $"{game.Id}");

        Assert.Equal(0, game.WaitForExit());
    }

    [Fact]
    public void Broken_preferences_are_put_aside_and_the_game_starts()
    {
        string player = Path.Combine(screen.DataFolder, "Marchwyn", "careless");
        Directory.CreateDirectory(player);
        // The JSON breaks off after the colon, so it can't be parsed.
        File.WriteAllText(Path.Combine(player, "preferences.json"), "{ \"volume\": ");

        using var game = new GameProcess(screen, [.. Alone, "--scene", "widgets", "--profile", "careless"]);

        game.WaitFor("preferences.json is corrupt");
        game.WaitFor("first picture");
    }
}
