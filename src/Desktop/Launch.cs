/*
 * Takes the program from its command line to a closed window and turns the outcome into an exit
 * code: 0 for help or a normal end, 1 for a refusal. Run settles the options and the content
 * folder first, then sets up the server, the player's seat and the window. The three are released
 * in reverse order, so the server outlasts the window.
 */
namespace Marchwyn.Desktop;

using System.Globalization;
using Marchwyn.Core;
using Marchwyn.Desktop.Window;
using Marchwyn.Engine.Content;
using Marchwyn.Network;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Microsoft.Xna.Framework.Graphics;

/// <summary>Starts the game in its window and says in one line why it can't.</summary>
public static class Launch
{
    public static int Run(string[] arguments)
    {
        // Set before the options are read, so that numbers are parsed and printed alike on every
        // machine; the default covers threads that start later.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (arguments is ["--help" or "-h", ..])
        {
            Console.WriteLine(LaunchOptions.Usage);
            return 0;
        }
        if (!LaunchOptions.TryRead(arguments, out var options, out string reason))
            return Refuse($"{reason}\n\n{LaunchOptions.Usage}");
        if ((options.Content ?? FindContent()) is not { } content)
            return Refuse("the folder 'content' is neither beside the program nor above it");
        try
        {
            using var server = options.Server is null ? new LocalServer(Transport.DefaultPort) : null;
            Multiplayer.Settings.Host = options.Server ?? Multiplayer.Settings.Host;
            Multiplayer.Settings.CanSimulateNetwork = DebugController.Verbose;
            GameServer.Ready = server?.Ready ?? Task.CompletedTask;
            using var seat = PlayerSeat.Take(options.Profile);
            // The seat may bear another name than the one asked for, such as "player-2" while
            // "player" is taken, so the window gets the seat's.
            using var window = new MainWindow(options with { Profile = seat.Profile }, content);
            if (!NativeWindow.CanBeSeen)
                return Refuse("there is no screen here to open a window on");
            window.Run();
            return 0;
        }
        catch (NoSuitableGraphicsDeviceException)
        {
            return Refuse(
                "this machine offers no OpenGL: install or renew its graphics driver, on Linux Mesa (libgl1-mesa-dri)"
            );
        }
        catch (ContentException fault)
        {
            return Refuse(fault.Message);
        }
    }

    private static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        return 1;
    }

    /// <summary>Beside the program when it was published, further up when it was built from its sources.</summary>
    private static string? FindContent()
    {
        // From /a/b/bin it tries /a/b/bin, /a/b, /a and then /, whose parent is null. A folder
        // "content" without "scenes" in it is passed over.
        for (var place = new DirectoryInfo(AppContext.BaseDirectory); place is not null; place = place.Parent)
            if (Directory.Exists(Path.Combine(place.FullName, "content", "scenes")))
                return Path.Combine(place.FullName, "content");
        return null;
    }
}
