namespace Marchwyn.Tests.Game.Life;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.UI;
using Marchwyn.Network;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Tutorial;
using Marchwyn.UI;
using Xunit;

/// <summary>The new player, once he knows his way: he opens screens, plays matches and comes back the next day.</summary>
internal sealed class Regular : IDisposable
{
    private static readonly GameScreen[] Menus =
    [
        GameScreen.MainScreen,
        GameScreen.Shop,
        GameScreen.SkillCardMenu,
        GameScreen.Hero,
        GameScreen.Quest,
        GameScreen.League,
    ];

    private readonly Onlooker onlooker = new();
    private readonly LifeServer server;
    private readonly NewPlayer player;

    public Regular(LifeServer server)
    {
        this.server = server;
        player = new NewPlayer(server.Port, hasBackend: true, clock: server.Clock);
        player.Looking += onlooker.Look;
    }

    /// <summary>All that the game and its server have complained about, and what was written wrongly.</summary>
    public List<string> Complaints => [.. player.Complaints, .. server.Complaints, .. onlooker.Unfinished];

    private static bool IsFree =>
        Menus.Contains(MenuWorld.Screen)
        && NewPlayer.OpenDialog is null
        && NewPlayer.PointedAt is null
        && !UIFeedbackController.Instance.IsBusy;

    public void PlayUntil(Func<bool> isDone) => player.PlayUntil(isDone);

    /// <summary>Presses a tab of the button bar until its screen is there.</summary>
    public void Open(string tab, GameScreen screen) =>
        Press(() => MainUIController.Instance.PanelButtonBar.Child("Tabs/" + tab), () => MenuWorld.Screen == screen);

    public void GoHome() => Open("Home", GameScreen.MainScreen);

    public void OpenLeague()
    {
        GoHome();
        Press(
            static () => Scenes.FindByName("Tiles")?.Child("League"),
            static () => MenuWorld.Screen == GameScreen.League
        );
    }

    /// <summary>Presses a widget until it has worked, and closes what pops up meanwhile.</summary>
    public void Press(Func<SceneObject?> widget, Func<bool> hasWorked)
    {
        for (int tries = 0; ; tries++)
        {
            player.PlayUntil(() => IsFree || hasWorked());
            if (hasWorked())
                return;
            Assert.True(tries < 10, $"a button on {MenuWorld.Screen} does nothing");
            PressOnce(widget());
        }
    }

    /// <summary>Presses a widget that must be there, and watches for a moment.</summary>
    public void PressOnce(SceneObject? widget)
    {
        Assert.True(player.Click(widget), $"a button is missing on {MenuWorld.Screen}");
        player.Advance(1);
    }

    /// <summary>Drags the page up until a widget is well above the button bar.</summary>
    public void ScrollDownTo(SceneObject widget)
    {
        var input = World.Current.Input;
        var (low, high) = (input.ScreenSize * new Vector2(0.5f, 0.7f), input.ScreenSize * new Vector2(0.5f, 0.4f));
        for (int tries = 0; Widgets.ToScreen(widget.Position).Y > low.Y; tries++)
        {
            Assert.True(tries < 20, $"{widget.Path} can't be reached");
            input.PressPointer(low);
            player.Advance();
            input.MovePointer(high);
            player.Advance();
            input.ReleasePointer(high);
            player.Advance(1);
        }
    }

    /// <summary>Plays a match against bots up to its result, which stays open.</summary>
    public void PlayMatch()
    {
        player.UsesSkills = true;
        GoHome();
        Press(
            static () => MainUIController.Instance.PanelMain.Child("Play"),
            static () => MenuWorld.Screen == GameScreen.Battle
        );
        Assert.False(Multiplayer.Client.IsOffline);
        player.PlayUntil(static () => MenuWorld.Screen == GameScreen.MatchResultLiveMission);
        player.Advance(2);
    }

    /// <summary>Minimises the window for a while.</summary>
    public void LookAwayFor(TimeSpan time)
    {
        World.Current.Pause(true);
        server.Clock.Advance(time);
        World.Current.Pause(false);
        player.Advance(2);
    }

    /// <summary>Ends the game without a last save, and starts it again.</summary>
    public void Restart()
    {
        player.Restart();
        GoHome();
    }

    public void Dispose() => player.Dispose();
}
