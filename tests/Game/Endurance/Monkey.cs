/*
 * Drives a running game with random input from one seed and collects whatever goes wrong. Press
 * draws an action and mostly runs it through Note, which remembers it and turns exceptions into
 * complaints; then time moves on and the ledger compares the wallets with its books. Log messages
 * above plain information become complaints as well. A restart replaces the game world, while
 * folder, server, clock and ledger stay, so that saved progress and booked balances have to
 * survive it. Outside the loading loop in Start, time passes through Advance, which moves the
 * device clock and the world together.
 */
namespace Marchwyn.Tests.Game.Endurance;

using System.Diagnostics;
using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.UI;
using Marchwyn.Engine.UI.Controls;
using Marchwyn.Network;
using Marchwyn.Profile;
using Marchwyn.Tests.Game.Backend;
using Marchwyn.Tests.Game.Menus;
using Marchwyn.Tests.Game.Tutorial;
using Marchwyn.UI;
using Microsoft.Extensions.Time.Testing;
using Xunit;

/// <summary>
/// Presses whatever can be pressed on the running game, and also clicks anywhere, types, minimises and restarts. It
/// keeps the books of the three wallets.
/// </summary>
internal sealed class Monkey : IDisposable
{
    private const double MaxWaysHomeSeconds = 900;

    /// <summary>
    /// Escape stands here twice, so Pick takes it in two of seven cases.
    /// </summary>
    private static readonly string[] Keys = ["Escape", "Escape", "w", "e", "r", "q", "Return"];

    private readonly string folder = Directory.CreateTempSubdirectory("monkey").FullName;
    /// <summary>
    /// The choices are drawn from this one sequence, so an added, removed or reordered draw changes
    /// what a known seed does from there on.
    /// </summary>
    private readonly RandomNumbers random;
    private readonly TestBackend server;
    private readonly bool hasTutorial;
    /// <summary>
    /// Starts at the real time but moves only when told to, which lets Restart and Minimise skip
    /// hours or minutes without playing them.
    /// </summary>
    private readonly FakeTimeProvider clock = new(DateTimeOffset.UtcNow);
    private readonly Queue<string> lastPresses = new();
    private readonly WalletLedger ledger = new();
    private GameWorld world;

    public Monkey(TestBackend server, int seed, bool hasTutorial = false)
    {
        (this.server, this.hasTutorial) = (server, hasTutorial);
        random = new RandomNumbers(seed);
        Log.Written += HandleLogWritten;
        // Start must come before the gifts below: it opens the ledger, which can only book changes
        // that it hears.
        Start();
        if (hasTutorial)
            return;
        // enough to reach everything that money opens
        CurrencyGold.AddGold(20_000);
        CurrencyRuby.AddRubies(500);
        CurrencyGlobe.AddGlobes(500);
    }

    /// <summary>What went wrong, with the presses that led to it.</summary>
    public List<string> Complaints { get; } = [];

    public int Presses { get; private set; }

    public int Restarts { get; private set; }

    public int Matches { get; private set; }

    /// <summary>How often each control was pressed, by its screen and name.</summary>
    public Dictionary<string, int> Controls { get; } = [];

    public IEnumerable<string> WalletCauses => ledger.Causes;

    private static InputState Input => World.Current.Input;

    private static string Situation => $"{MenuWorld.Screen}, popup {NewPlayer.Popup}, dialog {NewPlayer.OpenDialog}";

    public void Press()
    {
        Presses++;
        // One draw is held against rising limits, so a branch's share is the gap to the limit
        // before it: 0.97 is not below 0.96 but below 0.98, which makes a drag, with a share of
        // 2%. A restart gets the last 0.2%.
        float chance = random.Value;
        if (chance < 0.70f)
            PressControl();
        else if (chance < 0.88f)
            Note("point", static monkey => monkey.Click(monkey.AnyPoint()));
        else if (chance < 0.96f)
            Note("key", static monkey => monkey.PressKey(monkey.Pick(Keys)));
        else if (chance < 0.98f)
            Note("drag", static monkey => monkey.Drag());
        else if (chance < 0.99f)
            Note("type", static monkey => monkey.Type());
        else if (chance < 0.998f)
            Note("minimise", static monkey => monkey.Minimise());
        else
            Note("restart", static monkey => monkey.Restart());
        // One press in ten is followed by a long wait, so that timed events also get their turn
        // between presses.
        Advance(random.Value < 0.1f ? random.Range(1f, 10f) : random.Range(0.04f, 0.4f));
        // Check runs lazily and adopts each actual balance as it goes, so it has to be read to the
        // end; a mismatch is then reported once and not after each later press.
        foreach (string fault in ledger.Check())
            Complain(fault);
    }

    /// <summary>Does what a player would do to get home: reads on, closes what is open, leaves the match.</summary>
    public void GoHome()
    {
        // Home is tested before each step, so nothing is pressed when he is already there. Each
        // further round costs at least 0.4 seconds, so the limit is reached even if no step helps.
        for (double start = Time.ExactNow; !IsHome(); Advance(0.4))
        {
            if (Time.ExactNow - start > MaxWaysHomeSeconds)
            {
                Complain($"no way home from {Situation}");
                Restart();
                return;
            }
            TakeStepHome();
        }
    }

    public void Dispose()
    {
        // The log's event outlives this object, so the handler must go; it goes first, so that
        // messages from closing the world are no complaints. The folder goes last, because the
        // world works in it.
        Log.Written -= HandleLogWritten;
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private static bool IsHome() =>
        MenuWorld.Screen == GameScreen.MainScreen && NewPlayer.Popup is null && NewPlayer.OpenDialog is null;

    private void TakeStepHome()
    {
        string[] waysOn = ["Close", "DialogContinue", "DialogTapArea", "Home", "Continue", "Leave", "Ok", "TapArea"];
        Button[] ways = [.. NewPlayer.Shown<Button>().Where(b => b.IsUsable && waysOn.Contains(b.Object.Name))];
        // The shuffle keeps one button that leads nowhere from being chosen at each step.
        ways = [.. ways.OrderBy(_ => random.Value)];
        // The search stops at the first button on top, and each candidate tried costs a pointer
        // move and a frame. If none is on top, Escape is the way out.
        if (ways.FirstOrDefault(IsOnTop) is { } button)
            MenuWorld.Tap(button.Object, () => Advance());
        else
            PressKey("Escape");
    }

    /// <summary>
    /// Moves the pointer to the button's middle and lets a frame pass before asking what lies under
    /// it. A button covered by a popup fails, as a tap would hit the cover.
    /// </summary>
    private bool IsOnTop(Button button)
    {
        var rect = button.Object.Rect;
        Input.MovePointer(Widgets.ToScreen(button.Object.ToWorld(new Vector3((rect.Min + rect.Max) / 2, 0))));
        Advance();
        return World.Current.Widgets.UnderPointer == button.Object;
    }

    private void Start()
    {
        // Null at the first start, where the ledger takes the wallets as they are. Later it holds
        // the booked balances, so money lost or gained between closing and loading shows up in the
        // next check.
        var expected = ledger.Balances;
        world = new GameWorld(isStarting: true, folder, hasBackend: true, server.Port, hasTutorial);
        // a debug build shows buttons that print money
        DebugController.Verbose = false;
        DeviceClock.Provider = clock;
        NetworkController.Instance.DebugOfflineMode = true; // offline matches run faster than real time
        ledger.Open(expected);
        // A countdown after a respawn belongs to a match already counted and adds nothing.
        LogoAnimationCanvas.OnMatchCountdownEnded += afterRespawn => Matches += afterRespawn ? 0 : 1;
        long start = Stopwatch.GetTimestamp();
        // Loading needs real time, hence the sleep and the stopwatch; the fake clock stands still
        // here and could not end the wait.
        while (!Balancing.IsBalancingLoaded || !SaveController.Instance.SavegameLoaded)
        {
            // Note lets assertion failures through, so a restart that hangs ends the test instead
            // of becoming a complaint.
            Assert.True(Stopwatch.GetElapsedTime(start) < Patience.Limit, "the game does not start");
            Thread.Sleep(5);
            world.Advance(0.04);
        }
    }

    private void Restart()
    {
        Restarts++;
        // Half of the restarts skip Quit, so the game must also cope with being closed without
        // notice.
        if (random.Value < 0.5f)
            World.Current.Quit();
        world.Dispose();
        clock.Advance(TimeSpan.FromHours(random.Range(0f, 12f)));
        Start();
    }

    private void Minimise()
    {
        World.Current.Pause(true);
        // Only the device clock moves during the pause; the world gets no frames and finds the
        // time gone afterwards.
        clock.Advance(TimeSpan.FromMinutes(random.Range(0f, 20f)));
        World.Current.Pause(false);
    }

    private void PressControl()
    {
        var controls = NewPlayer.Shown<Control>().Where(static control => control.IsRunning).ToArray();
        // The press still counts, but leaves no trace in Controls or among the last presses.
        if (controls.Length == 0)
            return;
        var control = Pick(controls);
        string name = $"{MenuWorld.Screen}: {control.Object.Name}";
        Controls[name] = Controls.GetValueOrDefault(name) + 1;
        Note(control.Object.Path, monkey => MenuWorld.Tap(control.Object, () => monkey.Advance()));
    }

    private void Drag()
    {
        Input.PressPointer(AnyPoint());
        Advance();
        Input.MovePointer(AnyPoint());
        Advance(0.2);
        Input.ReleasePointer(AnyPoint());
        Advance();
    }

    private void Type()
    {
        // Mixes an umlaut, markup, a backspace and a carriage return; no frame passes between the
        // characters.
        foreach (char character in "Ärger_<b>\b\r")
            Input.TypeCharacter(character);
    }

    private void Click(Vector2 point)
    {
        Input.PressPointer(point);
        // The frame between press and release lets the game see the pointer held down.
        Advance();
        Input.ReleasePointer(point);
        Advance();
    }

    private void PressKey(string key)
    {
        Input.PressKey(key);
        Advance();
        Input.ReleaseKey(key);
        Advance();
    }

    private Vector2 AnyPoint() => Input.ScreenSize * new Vector2(random.Value, random.Value);

    private T Pick<T>(T[] items) => items[random.Range(0, items.Length)];

    /// <summary>
    /// The clock moves before the world, so that the frame already sees the new time.
    /// </summary>
    private void Advance(double seconds = 0.04)
    {
        clock.Advance(TimeSpan.FromSeconds(seconds));
        // the server's clock has to run as fast as the game does
        if (
            TimeController.Instance.ServerTimeIsAvailable
            && Math.Abs((TimeController.Instance.CurrentServerUTCTime - DeviceClock.UtcNow).TotalSeconds) > 30
        )
            TimeController.Instance.ApplyServerTime(DeviceClock.UtcNow);
        // The server answers in real time while the game runs faster, so an open request gets a
        // real millisecond per frame.
        if (Enum.GetValues<RequestType>().Any(ServerCommunicationController.Instance.IsWaitingFor))
            Thread.Sleep(1);
        world.Advance(seconds);
    }

    private void Note(string press, Action<Monkey> action)
    {
        if (lastPresses.Count == 12)
            lastPresses.Dequeue();
        // Taken before the action, which may well change the screen.
        string before = Situation;
        try
        {
            action(this);
        }
        catch (Exception exception) when (exception is not Xunit.Sdk.XunitException)
        {
            Complain($"{exception}");
        }
        // Queued only after the action, so a complaint raised during it lists the presses before
        // it, not this one.
        lastPresses.Enqueue($"{press} hit {World.Current.Widgets.UnderPointer?.Path} [{before}]");
    }

    private void Complain(string text) =>
        Complaints.Add($"press {Presses}: {text}\n    after {string.Join("\n      ", lastPresses)}");

    private void HandleLogWritten(LogLevel level, string text)
    {
        // he plays offline, where each match with friends ends like this
        if (level != LogLevel.Info && text != "StopTryToConnectAndGoBackToMainScreen")
            Complain(text);
    }
}
