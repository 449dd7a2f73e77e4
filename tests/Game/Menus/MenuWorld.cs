namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using Marchwyn.Battlefield;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.Typography;
using Marchwyn.Engine.UI;
using Marchwyn.Network;
using Marchwyn.UI;

/// <summary>The whole game from its start, driven through pointer and keyboard input.</summary>
internal sealed class MenuWorld : IDisposable
{
    private readonly GameWorld world = new(isStarting: true);

    /// <param name="port">Where the game's server listens; none answers at 0.</param>
    public MenuWorld(int port = 0)
    {
        if (port == 0)
        {
            // without a server the start times out and continues
            world.Until(static () => Screen == GameScreen.MainScreen, 50);
            world.Advance(1);
            return;
        }
        Multiplayer.Settings.Port = port;
        GameServer.Ready = Task.CompletedTask;
        // offline matches run faster than real time
        NetworkController.Instance.DebugOfflineMode = true;
        world.Until(static () => Screen == GameScreen.MainScreen);
        world.Advance(1);
    }

    public static GameScreen Screen => MainUIController.Instance.CurrentGameScreen;

    private static InputState Input => World.Current.Input;

    public static T Find<T>()
        where T : Component => Scenes.Find<T>() ?? throw new InvalidOperationException($"no {typeof(T).Name} is shown");

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    /// <summary>Taps the centre of a widget. The path starts at an object with a unique name.</summary>
    public void Tap(string path)
    {
        string[] names = path.Split('/', 2);
        var widget = Scenes.FindByName(names[0]);
        if (names.Length > 1)
            widget = widget?.Child(names[1]);
        Tap(widget ?? throw new InvalidOperationException($"there is no {path} to tap"), () => Advance());
    }

    /// <summary>Repeated taps hit the same point, whatever is there by then.</summary>
    public static void Tap(SceneObject widget, Action advanceFrame, int times = 1)
    {
        var point = FindCenter(widget);
        for (int i = 0; i < times; i++)
        {
            Input.PressPointer(point);
            advanceFrame();
            Input.ReleasePointer(point);
            advanceFrame();
        }
    }

    /// <summary>Where it is on the screen.</summary>
    public static Vector2 FindCenter(SceneObject widget) =>
        Widgets.ToScreen(widget.ToWorld(new Vector3((widget.Rect.Min + widget.Rect.Max) / 2, 0)));

    /// <summary>The texts that are shown on and below a widget.</summary>
    public static IEnumerable<string> Read(SceneObject widget) =>
        widget
            .GetAllInChildren<Text>()
            .Where(static text => text.IsEnabled && text.Value != "")
            .Select(static text => text.Value);

    public void Press(string key)
    {
        Input.PressKey(key);
        Advance();
        Input.ReleaseKey(key);
        Advance();
    }

    /// <summary>The longer it lasts, the more real time passes, for a server that is slow to answer.</summary>
    public void Until(GameScreen screen)
    {
        for (int i = 0; Screen != screen; i++)
        {
            Xunit.Assert.True(i < 1000, $"{screen} does not come after {Screen}");
            Thread.Sleep(i / 100);
            Advance();
        }
    }

    /// <summary>Leaves the running match through the dialog, and the result screen by its button.</summary>
    public void LeaveMatch()
    {
        Tap("Hud/CancelButton");
        Tap("ExitGame/goWindow/Content/Buttons/Leave");
        Until(GameScreen.MatchResultLiveMission);
        Advance(2);
        Tap("MainInterface/FullScreen/Panel/Continue");
        Until(GameScreen.MainScreen);
        Advance(1);
    }

    /// <summary>The paths of all scene objects, and the names of the static events, once for each listener.</summary>
    public static List<string> Inventory() =>
        [
            .. World.Current.Scenes.All.SelectMany(static scene => scene.Roots.SelectMany(Paths)).Order(),
            .. Wiring.StaticListeners().Select(static listener => listener.Event.Name),
        ];

    public void Dispose() => world.Dispose();

    // the spare units are left out: their number follows the most that any match has needed
    private static IEnumerable<string> Paths(SceneObject root) =>
        root
            .Children.Where(child => child.IsSelfActive || root.Get<BoidPool>() is null)
            .SelectMany(Paths)
            .Append(root.Path);
}
