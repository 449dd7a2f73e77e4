namespace Marchwyn.Tests.Game.Life;

using System.Numerics;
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
    /// <summary>The screens with a tab in the button bar.</summary>
    private static readonly Dictionary<GameScreen, string> Tabs = new()
    {
        [GameScreen.MainScreen] = "Home",
        [GameScreen.Shop] = "Shop",
        [GameScreen.SkillCardMenu] = "Cards",
        [GameScreen.Hero] = "Heroes",
        [GameScreen.Quest] = "Quests",
    };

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
        (Tabs.ContainsKey(MenuWorld.Screen) || MenuWorld.Screen == GameScreen.League)
        && NewPlayer.OpenDialog is null
        && NewPlayer.PointedAt is null
        && !UIFeedbackController.Instance.IsBusy;

    public void PlayUntil(Func<bool> isDone) => player.PlayUntil(isDone);

    /// <summary>Opens a screen that has a tab.</summary>
    public void Open(GameScreen screen) => Press(screen, static () => null, () => MenuWorld.Screen == screen);

    public void GoHome() => Open(GameScreen.MainScreen);

    public void OpenLeague() =>
        PressAtHome(
            static () => Scenes.FindByName("Tiles")?.Child("League"),
            static () => MenuWorld.Screen == GameScreen.League
        );

    /// <summary>Presses a widget of the main screen until it has worked.</summary>
    public void PressAtHome(Func<SceneObject?> widget, Func<bool> hasWorked) =>
        Press(GameScreen.MainScreen, widget, hasWorked);

    /// <summary>
    /// Presses a widget until it has worked. Closes what pops up meanwhile, and returns if that has led to another
    /// screen.
    /// </summary>
    public void Press(GameScreen screen, Func<SceneObject?> widget, Func<bool> hasWorked)
    {
        for (int tries = 0; ; tries++)
        {
            player.PlayUntil(() => IsFree || hasWorked());
            if (hasWorked())
                return;
            Assert.True(tries < 10, $"a button on {MenuWorld.Screen} does nothing");
            PressOnce(
                MenuWorld.Screen == screen
                    ? widget()
                    : MainUIController.Instance.PanelButtonBar.Child("Tabs/" + Tabs[screen])
            );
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
        PressAtHome(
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
