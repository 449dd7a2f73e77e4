/*
 * Connects the world to the window, the painter, the sound and the input. The constructor sets up
 * the graphics, and LoadContent makes the rest and loads the first scene. Each frame, Update
 * advances the world, Draw turns it into the shared draw list and paints that, and EndDraw
 * presents it and waits for the next frame; a minimised window skips the last two and waits in
 * Update. Exit leads to OnExiting, where the world quits, and then to Dispose.
 */
namespace Marchwyn.Desktop.Window;

using System.Diagnostics;
using System.Globalization;
using Marchwyn.Core;
using Marchwyn.Desktop.Art.Baking;
using Marchwyn.Desktop.Drawing;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Playground;
using Marchwyn.Tutorial;
using Marchwyn.UI;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

/// <summary>The game's window: runs the world frame by frame and shows it.</summary>
internal sealed class MainWindow : Game
{
    /// <summary>Two frames for each fixed step; below 30 the game takes the machine for too slow to be the master.</summary>
    private const int MinimisedRate = 50;

    /// <summary>How often a paused game looks whether its window is back.</summary>
    private const int PausedRate = 20;

    private static readonly TimeSpan DriverEndTime = TimeSpan.FromSeconds(5);

    private readonly GraphicsDeviceManager graphics;
    private readonly LaunchOptions options;
    private readonly World world;
    private readonly DrawList list = new();

    private readonly Task contentValidation;
    private readonly ExitSignals exitSignals;
    private readonly FramePacer pacer = new();
    private readonly FrameBenchmark? benchmark;
    private readonly MenuBenchmark? menuBenchmark;
    /// <summary>
    /// This and the other parts that LoadContent makes are still null if the game ends before that,
    /// so Dispose has to allow for it.
    /// </summary>
    private NativeWindow native;
    private TextureBaker baker;
    private IPainter painter;
    private Rehearsal rehearsal;
    /// <summary>
    /// The size to return to from full screen. RememberWindow sets it, and wasMaximised with it,
    /// while the game is still in its window.
    /// </summary>
    private Point windowSize;
    private bool wasMaximised;
    private bool hasDrawnFirstFrame;
    private bool isPrepared;
    /// <summary>
    /// Set as Update begins and read in Draw, so the recorded time covers the world's step and the
    /// drawing, but neither Present nor the pacer's wait.
    /// </summary>
    private long frameStart;
    private SoundOutput sound;
    private DragLoop? dragLoop;

    /// <param name="contentValidation">Nothing is loaded before it has ended.</param>
    public MainWindow(LaunchOptions options, World world, Task contentValidation, ExitSignals exitSignals)
    {
        (this.options, this.world) = (options, world);
        (this.contentValidation, this.exitSignals) = (contentValidation, exitSignals);
        benchmark = options.MeasureSeconds is { } seconds ? new FrameBenchmark(seconds) : null;
        menuBenchmark = options.MeasuresMenus ? new MenuBenchmark() : null;
        var size = options.WindowSize ?? NativeWindow.DefaultSize;
        graphics = new GraphicsDeviceManager(this)
        {
            PreferredBackBufferWidth = size.Width,
            PreferredBackBufferHeight = size.Height,
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredDepthStencilFormat = DepthFormat.None,
            HardwareModeSwitch = false,
            SynchronizeWithVerticalRetrace = options.MeasureSeconds is null,
        };
        // Each frame gets one Update with the time that has really passed; the world divides it
        // into its own steps.
        IsFixedTimeStep = false;
        // the world limits a long frame itself; with MonoGame's limit of 0.5 s its real time would fall behind
        MaxElapsedTime = TimeSpan.MaxValue;
        IsMouseVisible = true;
        // MonoGame would otherwise sleep in each frame while another window is active; here the
        // pacer alone decides the rate.
        InactiveSleepTime = TimeSpan.Zero;
        Window.Title = "Marchwyn";
        Window.AllowUserResizing = true;
        Texts.SetLanguage(CultureInfo.InstalledUICulture.Name);
        world.QuitRequested += Exit;
        world.ResolutionRequested += SetResolution;
    }

    protected override void LoadContent()
    {
        painter = WindowSurface.TryOpen(Window.Handle) is { } surface
            ? new ProcessorPainter(surface)
            : new GraphicsCardPainter(GraphicsDevice);
        Log.Info($"on {GraphicsDevice.Adapter.Description}, the window is drawn by {painter.GetType().Name}");
        baker = new TextureBaker(painter, world, CacheFolder());
        native = new NativeWindow();
        // Tick runs a whole frame of the game, so the drag loop's timer can stand in for the loop
        // that Windows holds up.
        if (OperatingSystem.IsWindows())
            dragLoop = new DragLoop(NativeWindow.GetWindowsHandle(Window.Handle), Tick);
        // Blocks until the validation has ended, and throws its exception here if it failed.
        contentValidation.GetAwaiter().GetResult();
        baker.BakeIcon("portraits/nurgrim", icon => NativeWindow.SetIcon(Window.Handle, icon));
        var input = new WindowInput(Window, native, world.Input);
        input.FullScreenRequested += ToggleFullScreen;
        input.ScreenshotRequested += SaveScreenshot;
        world.TextureBaker = baker;
        world.Screen = new RenderTargets(painter, baker.Pages, list);
        sound = new SoundOutput(world, CacheFolder());
        // The input and the baker need the size before the first scene loads; no time has passed
        // yet, hence 0.
        UpdateScreenSize(0);
        if (options.TutorialStep is { } step)
        {
            TutorialController.StartAtStep(step);
            UISaveProblem.HasNoProfile = !options.SavesProfile;
        }
        else if (options.IsBenchmark)
            TutorialController.SkipForNewProfile();
        // the game's start scene is never unloaded; any other first scene is a level
        string first = options.Scene ?? SceneNames.Start;
        world.Scenes.LoadNow(first, isLevel: first != SceneNames.Start);
    }

    /// <summary>
    /// The window was created small and then resized, which some drivers only notice on the next present. Present an
    /// empty frame now, before the window is visible, so that the game's first frame is correct.
    /// </summary>
    protected override void BeginRun() => GraphicsDevice.Present();

    protected override void Update(GameTime time)
    {
        frameStart = Stopwatch.GetTimestamp();
        // Signals come in on another thread, so they are only polled here. Exit merely asks the
        // loop to end: the rest of this method still runs.
        if (exitSignals.HaveCome)
            Exit();
        native.KeepsScreenOn = world.KeepsScreenOn && !native.IsMinimised;
        // Has to come before Frame, so that the pause already holds for this step.
        world.Pause(native.IsMinimised && !world.RunsMinimised);
        if (!native.IsMinimised)
            UpdateScreenSize((float)time.ElapsedGameTime.TotalSeconds);
        sound.Update();
        world.Frame(time.ElapsedGameTime.TotalSeconds);
        if (!native.IsMinimised)
            return;
        // Without a Draw there is no EndDraw to wait in, so the wait is here. At a rate of 50 a
        // frame is filled up to 19.4 ms, at 20 to 48.5 ms.
        SuppressDraw();
        pacer.Rate = world.IsPaused ? PausedRate : MinimisedRate;
        pacer.Wait();
    }

    protected override void Draw(GameTime time)
    {
        baker.UploadFinished();
        BuildDrawList();
        // After waiting for missing pictures the list is built a second time, so that it can use
        // them in this same frame. BuildDrawList clears it first, or each quad would be there
        // twice.
        if (baker.WaitForMissing())
            BuildDrawList();
        painter.Draw(list, baker.Pages.Textures);
        world.Stats.Record(Stopwatch.GetElapsedTime(frameStart), list);
        // The first frame takes the way below, which makes the rehearsal; PrepareForPlay relies on
        // it from the second frame on.
        if (hasDrawnFirstFrame)
        {
            PrepareForPlay();
            return;
        }
        LogStartupTime();
        rehearsal = new Rehearsal(world);
        world.Sprites.PrepareUnits();
    }

    /// <summary>
    /// Doesn't call the base method, which would present by itself: the painter does that in its
    /// own way.
    /// </summary>
    protected override void EndDraw()
    {
        painter.Present();
        if (menuBenchmark?.RecordFrame() == true)
            Exit();
        // Returns before the pacer, as a wait would spoil the measurement.
        if (benchmark is not null)
        {
            if (benchmark.RecordFrame(baker.IsBusy || BattleScene.IsPreparing))
                Exit();
            return;
        }
        // The slower of the two counts: a screen of 144 Hz and a limit of 60 give 60. Both are
        // read anew each frame, so a change takes effect at once.
        pacer.Rate = Math.Min(NativeWindow.RefreshRate(Window.Handle), world.MaxFrameRate);
        pacer.Wait();
    }

    protected override void OnExiting(object sender, ExitingEventArgs arguments)
    {
        base.OnExiting(sender, arguments);
        world.Quit();
        if (benchmark is not null)
            Log.Info(benchmark.ToString());
    }

    /// <summary>
    /// Takes things down in reverse of their use: the drag loop first, so that its timer can't run
    /// a frame on disposed parts, and the painter after the baker that was given it.
    /// </summary>
    protected override void Dispose(bool disposing)
    {
        bool canEndLibrary = true;
        if (disposing)
        {
            if (OperatingSystem.IsWindows())
                dragLoop?.Dispose();
            // Only a sound output that reports false prevents the library's end; without one, null
            // != false gives true.
            canEndLibrary = sound?.TryEnd() != false;
            native?.Dispose();
            baker?.Dispose();
            painter?.Dispose();
            world.Dispose();
        }
        if (!canEndLibrary)
            return;
        // a software renderer can hang as it ends, and all is saved: the game must not keep its profile locked
        using var patience = new Timer(
            static _ => System.Environment.Exit(0),
            null,
            DriverEndTime,
            Timeout.InfiniteTimeSpan
        );
        base.Dispose(disposing);
    }

    private void ToggleFullScreen()
    {
        // SetResolution may have left this on; off, full screen is a borderless window at the
        // desktop's resolution.
        graphics.HardwareModeSwitch = false;
        // restore the window size from before full screen
        if (graphics.IsFullScreen)
            (graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight) = (windowSize.X, windowSize.Y);
        else
            RememberWindow();
        graphics.ToggleFullScreen();
        if (!graphics.IsFullScreen && wasMaximised)
            NativeWindow.Maximise(Window.Handle);
    }

    private void RememberWindow()
    {
        wasMaximised = NativeWindow.IsMaximised(Window.Handle);
        // a maximised window that is made smaller later gets the size that the game starts with
        var size = options.WindowSize ?? NativeWindow.DefaultSize;
        windowSize = wasMaximised ? new Point(size.Width, size.Height) : Window.ClientBounds.Size;
    }

    /// <summary>
    /// Really switches the screen's mode, unlike ToggleFullScreen. If full screen is already on,
    /// the remembered window is kept, or the full screen's size would replace it.
    /// </summary>
    private void SetResolution(int width, int height)
    {
        if (!graphics.IsFullScreen)
            RememberWindow();
        (graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight) = (width, height);
        graphics.HardwareModeSwitch = graphics.IsFullScreen = true;
        graphics.ApplyChanges();
    }

    private void SaveScreenshot()
    {
        string folder = System.Environment.GetFolderPath(
            System.Environment.SpecialFolder.MyPictures,
            System.Environment.SpecialFolderOption.DoNotVerify
        );
        // The milliseconds keep two quick screenshots from getting the same name.
        world.Screen?.SaveScreenshot(Path.Combine(folder, $"Marchwyn {DateTime.Now:yyyy-MM-dd HH-mm-ss-fff}.png"));
    }

    private string CacheFolder() =>
        options.Cache
        ?? Path.Combine(
            System.Environment.GetFolderPath(System.Environment.SpecialFolder.LocalApplicationData),
            "Marchwyn",
            "game.cache"
        );

    /// <summary>
    /// Also marks the first frame as drawn, which sends later calls of Draw to PrepareForPlay.
    /// </summary>
    private void LogStartupTime()
    {
        hasDrawnFirstFrame = true;
        using var process = Process.GetCurrentProcess();
        Log.Info($"first picture after {(DateTime.Now - process.StartTime).TotalSeconds:0.00} s");
    }

    /// <summary>
    /// Runs after each later frame and takes the rehearsal one step further, until that has ended
    /// and the baker is idle in the same frame; from then on it returns at once.
    /// </summary>
    private void PrepareForPlay()
    {
        if (isPrepared)
            return;
        rehearsal.Continue();
        if (baker.IsBusy || !rehearsal.HasEnded)
            return;
        isPrepared = true;
        // the start leaves much garbage, and the player is only looking: later the pause would fall into his first press
        GC.Collect(1, GCCollectionMode.Forced, blocking: true);
    }

    private void BuildDrawList()
    {
        list.Clear();
        world.Draw(list);
    }

    /// <summary>
    /// Takes the size of the back buffer, which is what gets drawn to, and gives the same one to
    /// input and baker so that they agree.
    /// </summary>
    private void UpdateScreenSize(float seconds)
    {
        var view = GraphicsDevice.PresentationParameters;
        var size = new System.Numerics.Vector2(view.BackBufferWidth, view.BackBufferHeight);
        world.Input.Resize(size);
        baker.UpdateResolution(size, seconds);
    }
}
