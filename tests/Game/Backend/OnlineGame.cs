namespace Marchwyn.Tests.Game.Backend;

using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.UI;

/// <summary>The whole game with a new profile on disk and its backend on. It can be killed and started again.</summary>
internal sealed class OnlineGame : IDisposable
{
    private string folder = Directory.CreateTempSubdirectory("profile").FullName;
    private GameWorld world;

    /// <param name="name">Entered when the game asks for it; null leaves the question open.</param>
    public OnlineGame(TestBackend server, string? name = "Rex")
    {
        try
        {
            Start(server);
            Until(static () => Popup == FeedbackScreen.PlayerName);
            if (name is null)
                return;
            EnterName(name);
            Until(static () => Popup == FeedbackScreen.None);
            Settle();
        }
        catch
        {
            // an open world would fail all later tests
            world?.Dispose();
            throw;
        }
    }

    public static LeagueDataController League => LeagueDataController.Instance;
    public static ServerCommunicationController Client => ServerCommunicationController.Instance;
    public static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;

    /// <summary>The popups that have opened in this run.</summary>
    public List<FeedbackScreen> Popups { get; } = [];

    public List<string> Warnings { get; } = [];

    public static void Book(uint points)
    {
        GameController.Instance.LeaguePointsToAddToUser = points;
        GameController.Instance.BookLeaguePoints();
    }

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    /// <summary>
    /// Game time passes ever more slowly, above all while the server has to answer, so that a busy machine runs into none
    /// of the game's time limits.
    /// </summary>
    public void Until(Func<bool> condition)
    {
        for (int frame = 0; !condition(); frame++)
        {
            Xunit.Assert.True(frame < 200, "it did not happen");
            Thread.Sleep(GameWorld.IsWaitingForServer ? 5 * frame : frame);
            Advance();
        }
    }

    public void EnterName(string name)
    {
        Advance();
        Scenes.Find<GuiPlayerName>()!.InputField.Select(); // the popup is open
        foreach (char character in name + "\r")
            World.Current.Input.TypeCharacter(character);
        Advance();
    }

    /// <summary>Waits until no request is under way.</summary>
    public void Settle() => Until(static () => !Enum.GetValues<RequestType>().Any(Client.IsWaitingFor));

    /// <summary>Lets cut scenes pass and closes popups, until the condition holds and the menus are free.</summary>
    public void Watch(Func<bool> condition) =>
        world.Until(
            () =>
            {
                if (Popup != FeedbackScreen.None)
                    UIFeedbackController.Instance.CloseFeedbackScreen();
                // a gift leads to the cards
                else if (MainUIController.Instance.CurrentGameScreen == GameScreen.SkillCardMenu)
                    MainUIController.Instance.OpenScreen(GameScreen.MainScreen);
                return condition() && LeagueDataController.AreMenusFree();
            },
            speed: 30
        );

    /// <summary>Ends the game without a last save, and starts it with this server.</summary>
    public void Restart(TestBackend server)
    {
        world.Dispose();
        Start(server);
    }

    /// <summary>Ends the game with the disk as it is at this moment, and starts it again.</summary>
    public void Kill(TestBackend server)
    {
        string killed = folder;
        folder = Directory.CreateTempSubdirectory("profile").FullName;
        // a third file may be half written, and is never read
        foreach (string file in (string[])["preferences.last.json", "preferences.json"])
            CopyIfExists(Path.Combine(killed, file), Path.Combine(folder, file));
        Restart(server);
        Directory.Delete(killed, recursive: true);
    }

    public void Dispose()
    {
        Log.Written -= HandleLogWritten;
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static void CopyIfExists(string file, string copy)
    {
        try
        {
            File.Copy(file, copy);
        }
        catch (FileNotFoundException)
        {
            // the game may just be replacing it, so a test in advance would not do
        }
    }

    private void HandleLogWritten(LogLevel level, string text)
    {
        if (level != LogLevel.Info)
            Warnings.Add(text);
    }

    private void Start(TestBackend server)
    {
        world = new GameWorld(isStarting: true, folder, hasBackend: true, server.Port);
        Log.Written -= HandleLogWritten;
        Log.Written += HandleLogWritten;
        Popups.Clear();
        UIFeedbackController.OnFeedbackScreenOpened += () => Popups.Add(Popup);
        Until(static () => Balancing.IsBalancingLoaded);
        Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen);
    }
}
