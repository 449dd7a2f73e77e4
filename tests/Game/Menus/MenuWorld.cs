namespace Marchwyn.Tests.Game.Menus;

using System.Numerics;
using System.Reflection;
using Marchwyn.Core;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Network;
using Marchwyn.UI;

/// <summary>The game from its first picture on, used as a player uses it: with one finger and a few keys.</summary>
internal sealed class MenuWorld : IDisposable
{
    private readonly GameWorld world = new(isStarting: true);

    /// <param name="port">Where the game's server listens; none answers at 0.</param>
    public MenuWorld(int port = 0)
    {
        if (port == 0)
        {
            // nobody answers: the game gives up after some seconds and goes on
            world.Until(static () => Screen == GameScreen.MainScreen, 50);
            world.Advance(1);
            return;
        }
        Multiplayer.Settings.Port = port;
        GameServer.Ready = Task.CompletedTask;
        // matches run on this machine alone, as fast as it can
        NetworkController.Instance.DebugOfflineMode = true;
        world.Until(static () => Screen == GameScreen.MainScreen);
        world.Advance(1);
    }

    public static GameScreen Screen => MainUIController.Instance.CurrentGameScreen;

    private static InputState Input => World.Current.Input;

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    /// <summary>Taps the middle of a widget, found by the way from one that has its name for itself.</summary>
    public void Tap(string way)
    {
        string[] names = way.Split('/', 2);
        var widget = Scenes.FindByName(names[0]);
        if (names.Length > 1)
            widget = widget?.Child(names[1]);
        var rect = (widget ?? throw new InvalidOperationException($"there is no {way} to tap")).Rect;
        var place = Widgets.ToScreen(widget.ToWorld(new Vector3((rect.Min + rect.Max) / 2, 0)));
        Input.PressPointer(place);
        Advance();
        Input.ReleasePointer(place);
        Advance();
    }

    public void Press(string key)
    {
        Input.PressKey(key);
        Advance();
        Input.ReleaseKey(key);
        Advance();
    }

    public void Until(GameScreen screen)
    {
        for (int i = 0; Screen != screen; i++)
        {
            Xunit.Assert.True(i < 1000, $"{screen} does not come after {Screen}");
            Advance();
        }
    }

    /// <summary>All objects of the game, and all who listen to its events.</summary>
    public static (int Objects, int Listeners) Count()
    {
        var events = typeof(GameController)
            .Assembly.GetTypes()
            .SelectMany(static type =>
                type.GetFields(BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public)
            )
            .Where(static field =>
                field.FieldType.IsSubclassOf(typeof(Delegate)) && !field.DeclaringType!.Name.StartsWith('<')
            ); // a field of a type
        return (
            World.Current.Scenes.All.Sum(static scene => scene.Roots.Sum(CountBelow)),
            events.Sum(static field => ((Delegate?)field.GetValue(null))?.GetInvocationList().Length ?? 0)
        );
    }

    public void Dispose() => world.Dispose();

    private static int CountBelow(SceneObject thing) => 1 + thing.Children.Sum(CountBelow);
}
