/*
 * Turns parsed options into a running game and an exit code. Run calls Play and hands the failures
 * it expects to Fail, which returns 1; other exceptions leave it as crashes. Play reserves the
 * profile early, because the log, the server's identity, the settings and several services start
 * from its folder, then fills the static settings and services before it runs the window. What it
 * holds is released in reverse order, so the profile stays locked until the rest has finished.
 */
namespace Marchwyn.Desktop;

using System.Net;
using Marchwyn.Core;
using Marchwyn.Desktop.Services;
using Marchwyn.Desktop.Window;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Network;
using Marchwyn.Playground;
using Marchwyn.Server;
using Marchwyn.Services;
using Microsoft.Xna.Framework.Graphics;

/// <summary>Starts the game in its window, or says in one line why it can't.</summary>
internal static class Launcher
{
    public static int Run(LaunchOptions options)
    {
        try
        {
            return Play(options);
        }
        catch (NoSuitableGraphicsDeviceException)
        {
            return Fail(
                "this machine offers no OpenGL: install or update its graphics driver, on Linux Mesa (libgl1-mesa-dri)"
            );
        }
        catch (Exception exception) when (exception is ContentException or ProfileException or PreferencesException)
        {
            return Fail(exception.Message);
        }
    }

    private static int Play(LaunchOptions options)
    {
        string content = options.Content ?? ContentLocator.Find();
        using var profile = ProfileLock.Acquire(options.Profile);
        LogFile.Start(profile.Folder);
        using var server = options.Server is { } address
            ? UseServer(address)
            : StartServer(options.Port, content, profile.Folder);
        Multiplayer.Settings.CanSimulateNetwork = DebugController.Verbose;
        var world = CreateWorld(options, content, profile.Folder);
        // it takes half a second, in which the services start and the window opens
        var contentValidation = Task.Run(() =>
        {
            world.Content.ValidateAll();
            world.Sounds.ValidateAll();
            Arenas.Validate(world.Content);
            Balancing.Validate(content);
        });
        // outlives all that still writes when the window has closed
        using var exitSignals = new ExitSignals();
        // Loaded before the analytics and the login are created, since both are given these
        // settings.
        ServiceSettings.Current = ServiceSettings.Load(profile.Folder);
        WebLinks.Browser = SystemBrowser.Open;
        // A run that doesn't save, such as a benchmark without a named profile, gets no sink and
        // so writes no events into the player's folder.
        using var analytics = options.SavesProfile
            ? new FileAnalyticsSink(new AnalyticsFile(profile.Folder), ServiceSettings.Current)
            : null;
        AnalyticsController.Sink = analytics;
        using var notificationArea = new DBusNotificationArea(DBusNotificationArea.SessionAddress);
        SocialLoginController.Service = options.SavesProfile
            ? new OpenIdLoginService(ServiceSettings.Current, profile.Folder, SystemBrowser.Open)
            : null;
        ShareController.Service = new ClipboardShareService();
        NativeWindow.UseRealPixels();
        // Declared after the analytics sink, so it is disposed first, and events recorded while it
        // closes can still reach the file.
        using var window = new MainWindow(options, world, contentValidation, exitSignals);
        using var reminders = new ReminderScheduler(notificationArea, TimeProvider.System, () => window.IsActive);
        LocalNotificationController.Service = reminders;
        if (!NativeWindow.HasDisplay)
            return Fail("there is no display to open a window on");
        // only now, because the window library has handlers of its own while it starts
        NativeWindow.SurviveDisplayErrors();
        // Runs while the lock is still held: a second start then finds "taken" locked but "played"
        // gone, and waits up to 200 × 50 ms for this profile instead of moving on to the next one.
        window.Exiting += (_, _) => profile.AnnounceEnd();
        if (profile.Name != options.Profile)
            window.Window.Title += $" – another profile ({profile.Name})";
        window.Run();
        return 0;
    }

    /// <summary>
    /// Returns null because nothing was started here, which leaves the using in Play nothing to
    /// dispose.
    /// </summary>
    private static LocalServer? UseServer(DnsEndPoint address)
    {
        (Multiplayer.Settings.Host, Multiplayer.Settings.Port) = (address.Host, address.Port);
        return null;
    }

    /// <summary>Finds or starts this machine's server, which may be on another port than the usual one.</summary>
    private static LocalServer StartServer(int port, string content, string profileFolder)
    {
        var settings = Multiplayer.Settings;
        // Both begin as the requested port; only the settings' port changes when the server
        // reports another through the callback below.
        GameServer.UsualPort = settings.Port = port;
        // GetFullPath accepts only an absolute base, so a content folder given as a relative path
        // is resolved first.
        string tuning = Path.GetFullPath("tuning/balancing.json", Path.GetFullPath(content));
        // Made from the game's build, the folder above the profile and the tuning file. Profiles
        // that lie side by side, such as "player" and "player-2", therefore pass the same three
        // values.
        string games = LocalServer.IdentifyGames(
            typeof(GameController).Module.ModuleVersionId,
            Path.GetDirectoryName(profileFolder) ?? profileFolder,
            tuning
        );
        var server = new LocalServer(
            port,
            games,
            found => settings.Port = found,
            Log.Warning,
            LocalServer.GetCommand(tuning)
        );
        GameServer.Ready = server.Ready;
        GameServer.IsPortTaken = () => server.IsPortTaken;
        return server;
    }

    private static World CreateWorld(LaunchOptions options, string contentFolder, string playerFolder)
    {
        var settings = new WorldSettings
        {
            ContentFolder = contentFolder,
            PlayerFolder = options.SavesProfile ? playerFolder : null,
            GameAssemblies = [typeof(GameController).Assembly],
        };
        return new World(options.Scene is null ? settings : settings.WithPlayground());
    }

    private static int Fail(string reason)
    {
        // Logged first, so the reason also reaches the profile's log once that has been started;
        // the error window is added only where nobody would read the console.
        Log.Error(reason);
        if (!IsConsoleRead)
            NativeWindow.ShowError(reason);
        return 1;
    }

    /// <summary>
    /// After a double click nobody sees the console. On Linux it is then a file or the system's log; a terminal or a pipe
    /// has somebody at its other end.
    /// </summary>
    private static bool IsConsoleRead =>
        OperatingSystem.IsLinux()
            ? !Console.IsErrorRedirected
                || File.ResolveLinkTarget("/proc/self/fd/2", returnFinalTarget: false)?.Name.StartsWith("pipe:") == true
            : !OperatingSystem.IsWindows();
}
