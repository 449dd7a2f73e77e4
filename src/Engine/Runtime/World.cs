namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Audio;
using Marchwyn.Engine.Data;

/// <summary>
/// The running game: its objects, scenes, clocks and systems. There is one per process, driven by the window or by a
/// test.
/// </summary>
public sealed partial class World : IDisposable
{
    private static World? current;

    private readonly StaticState statics;

    public World(WorldSettings settings)
    {
        if (current is not null)
            throw new InvalidOperationException("a world is open already: a process can have only one");
        Settings = settings;
        statics = StaticState.Capture(settings.GameAssemblies);
        current = this;
        Log.ForgetRepeats();
        try
        {
            BuildSystems();
        }
        catch
        {
            current = null;
            throw;
        }
    }

    public static World Current => current ?? throw new InvalidOperationException("no world is open");

    public WorldSettings Settings { get; }
    public bool IsPaused { get; private set; }
    public bool HasQuit { get; private set; }

    /// <summary>The frame rate cap.</summary>
    public int MaxFrameRate { get; set; } = int.MaxValue;

    /// <summary>Keeps the display from dimming and sleeping.</summary>
    public bool KeepsScreenOn { get; set; }

    /// <summary>Frames go on while the window is minimised, without being drawn.</summary>
    public bool RunsMinimised { get; set; }

    /// <summary>Raised when the game asks to quit; the window handles it.</summary>
    public event Action? QuitRequested;

    public void RequestQuit() => QuitRequested?.Invoke();

    /// <summary>Raised with a width and a height when the game asks for a full screen of that resolution.</summary>
    public event Action<int, int>? ResolutionRequested;

    public void RequestResolution(int width, int height) => ResolutionRequested?.Invoke(width, height);

    /// <summary>
    /// Called on minimise and restore, unless the world <see cref="RunsMinimised"/>. No frames run and all clocks stop
    /// while paused.
    /// </summary>
    public void Pause(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        Mixer.IsPaused = paused;
        Hooks.RunAppPaused(paused);
    }

    /// <summary>Closing pauses first, as on a phone, then quits.</summary>
    public void Quit()
    {
        if (HasQuit)
            return;
        HasQuit = true;
        Pause(true);
        Hooks.RunQuitting();
        Preferences.Flush();
    }

    public void Dispose()
    {
        if (current != this)
            return;
        Scenes.Close();
        CloseSystems();
        current = null;
        statics.Restore();
    }
}
