/*
 * Plays the game by taps and keys on a virtual screen and recognises each step by the colour of
 * one pixel on a button. Press and WaitFor rest on Until, which polls up to a time limit. The game
 * runs twice with the same port and profile, so the second run shows what the first has kept. End
 * must come between them, because it waits until the first server has released the port.
 */
namespace Marchwyn.Tests.Window;

using System.Diagnostics;
using System.Drawing;
using System.Net;
using System.Net.Sockets;
using Xunit;

/// <summary>A new player's first minutes in the real window, with the server that the game starts by itself.</summary>
public sealed class PlayedByHandTests : IClassFixture<VirtualScreen>
{
    private static readonly Color Orange = Color.FromArgb(255, 181, 51);
    private static readonly Color Green = Color.FromArgb(129, 218, 76);
    private static readonly Color Blue = Color.FromArgb(91, 179, 247);
    private static readonly Color Red = Color.FromArgb(255, 88, 103);

    // in the game's first window of 1280 x 720, beside the buttons' labels
    private static readonly Button ContinueDialog = new(945, 672, Orange);
    private static readonly Button SkipTutorial = new(783, 677, Blue);
    private static readonly Button ConfirmName = new(530, 487, Green);
    private static readonly Button Battle = new(915, 560, Orange);
    private static readonly Button Door = new(22, 40, Red);
    private static readonly Button Leave = new(668, 492, Red);
    private static readonly Button ContinueResult = new(505, 646, Orange);
    private static readonly Button ConfirmQuit = new(560, 492, Green);

    private readonly VirtualScreen screen;
    /// <summary>
    /// Chosen once for the test, so that both runs and the check in IsPortFree mean the same port.
    /// </summary>
    private readonly int port = Ports.Free();

    public PlayedByHandTests(VirtualScreen screen)
    {
        Assert.SkipUnless(screen.IsAvailable, "there is no virtual screen on this machine");
        this.screen = screen;
    }

    [Fact]
    public void A_new_player_gives_his_name_comes_back_fights_and_leaves_without_a_complaint()
    {
        using (var game = Start())
        {
            WaitFor(ContinueDialog);
            // Taps as long as this button is shown and the next is not, so it gets through several
            // dialog steps in a row.
            Press(ContinueDialog, ConfirmName);
            screen.Run("xdotool", "type", "--delay", "100", "Ylva");
            Press(ConfirmName, SkipTutorial);
            Press(SkipTutorial, Battle);
            screen.Run("wmctrl", "-c", "Marchwyn");
            End(game);
        }

        using (var game = Start("--tutorial-step", "10"))
        {
            // without his name he would be asked for it again
            WaitFor(Battle);
            Press(Battle, Door);
            screen.Tap(300, 400);
            screen.Run("xdotool", "key", "w");
            screen.Run("xdotool", "search", "--onlyvisible", "--name", "Marchwyn", "windowminimize");
            // The door's red vanishes from its pixel once the window is gone.
            Until(() => !IsShown(Door), "the window is not minimised");
            // longer than a frame, or the game sees nothing of it
            Thread.Sleep(1000);
            screen.Run("wmctrl", "-a", "Marchwyn");
            // Here running into the timeout is the good outcome, so a passing test spends the full
            // six seconds on this line.
            bool hasEnded = SpinWait.SpinUntil(() => IsShown(ContinueResult), TimeSpan.FromSeconds(6));
            Assert.False(hasEnded, "minimising the window has ended the match");
            Press(Door, Leave);
            Press(Leave, ContinueResult);
            Press(ContinueResult, Battle);
            // Escape takes the place of a tap, so this calls Try itself; the key is sent only
            // while the battle button is visible.
            Try(() => screen.Run("xdotool", "key", "Escape"), Battle, ConfirmQuit);
            // No button follows this one, since the game ends, so Press can't be used.
            screen.Tap(ConfirmQuit.X, ConfirmQuit.Y);
            End(game);
        }
    }

    private static void Until(Func<bool> condition, string failure)
    {
        // The condition is tested before the clock, so a slow check that succeeds still passes
        // after the limit.
        for (var watch = Stopwatch.StartNew(); !condition(); Thread.Sleep(100))
            Assert.True(watch.Elapsed < Patience.Limit, failure);
    }

    private GameProcess Start(params string[] options) =>
        new(screen, ["--port", $"{port}", "--profile", "ylva", .. options]);

    private void End(GameProcess game)
    {
        Assert.Equal(0, game.WaitForExit());
        // WaitForExit returns only when both output streams have ended, so no complaint can arrive
        // after this look.
        Assert.Empty(game.Complaints);
        Until(IsPortFree, "the server has outlived the game");
    }

    private bool IsPortFree()
    {
        try
        {
            // Start throws if someone still listens on the port. On success the listener is closed
            // on return, which leaves the port to the next run.
            using var listener = new TcpListener(IPAddress.Loopback, port);
            listener.Start();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    private void WaitFor(Button button) => Until(() => IsShown(button), $"{button} is not shown");

    private void Press(Button button, Button next) => Try(() => screen.Tap(button.X, button.Y), button, next);

    /// <summary>Acts while one button is shown, until another is: the game may not have taken the first try yet.</summary>
    private void Try(Action act, Button current, Button next) =>
        Until(
            () =>
            {
                // When the current button is gone, the act is left out, so a repeated tap can't
                // hit whatever has taken its place. The next button then has two seconds to appear
                // before another try.
                if (IsShown(current))
                    act();
                return SpinWait.SpinUntil(() => IsShown(next), TimeSpan.FromSeconds(2));
            },
            $"{next} is not shown after {current}"
        );

    private bool IsShown(Button button)
    {
        var color = screen.GetColor(button.X, button.Y);
        return IsNear(color.R, button.Color.R) && IsNear(color.G, button.Color.G) && IsNear(color.B, button.Color.B);

        // Bytes are subtracted as int, so nothing wraps around. An expected 181 accepts 171 to
        // 191.
        static bool IsNear(byte value, byte expected) => Math.Abs(value - expected) <= 10;
    }

    /// <summary>A point on a button, and its colour there.</summary>
    private readonly record struct Button(int X, int Y, Color Color);
}
