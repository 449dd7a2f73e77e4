namespace Marchwyn.Tests.Game.Backend;

using Marchwyn.Core;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Profile;
using Marchwyn.UI;

/// <summary>The whole game with a new profile on disk and its backend on. It can be killed and started again.</summary>
internal sealed class OnlineGame : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("profile").FullName;
    private GameWorld world;

    /// <param name="name">Entered when the game asks for it; null leaves the question open.</param>
    public OnlineGame(TestBackend server, string? name = "Rex")
    {
        Start(server);
        Until(static () => Popup == FeedbackScreen.PlayerName);
        if (name is null)
            return;
        EnterName(name);
        Until(static () => Popup == FeedbackScreen.None);
        Settle();
    }

    public static LeagueDataController League => LeagueDataController.Instance;
    public static ServerCommunicationController Client => ServerCommunicationController.Instance;
    public static FeedbackScreen Popup => UIFeedbackController.Instance.CurrentFeedbackScreen;

    /// <summary>The popups that have opened in this run.</summary>
    public List<FeedbackScreen> Popups { get; } = [];

    public static void Book(uint points)
    {
        GameController.Instance.LeaguePointsToAddToUser = points;
        GameController.Instance.BookLeaguePoints();
    }

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    public void Until(Func<bool> condition) => world.Until(condition);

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

    public void Dispose()
    {
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Start(TestBackend server)
    {
        world = new GameWorld(isStarting: true, folder, hasBackend: true, server.Port);
        Popups.Clear();
        UIFeedbackController.OnFeedbackScreenOpened += () => Popups.Add(Popup);
        world.Until(static () => MainUIController.Instance.CurrentGameScreen == GameScreen.MainScreen);
    }
}
