namespace Marchwyn.Tests.Window;

using System.Buffers.Binary;
using System.Diagnostics;
using Xunit;

/// <summary>A screen that nobody sees, with a window manager, and hands for it. What it shows lies in a file.</summary>
public sealed class VirtualScreen : IDisposable
{
    private static readonly string[] Programs = ["Xvfb", "openbox", "xdotool", "wmctrl"];

    private readonly string folder = Directory.CreateTempSubdirectory("screen").FullName;
    private readonly Process? server;
    private readonly Process? manager;

    public VirtualScreen()
    {
        string[] path = (System.Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        IsThere = Programs.All(program => path.Any(place => File.Exists(Path.Combine(place, program))));
        if (!IsThere)
            return;
        // it picks a free display and tells its number
        server = Start("sh", "-c", $"exec Xvfb -displayfd 1 -screen 0 1600x900x24 -nolisten tcp -fbdir '{folder}'");
        Display = ":" + server.StandardOutput.ReadLine();
        manager = Start("openbox");
    }

    /// <summary>Where programs on this screen keep what belongs to their players.</summary>
    public string DataFolder => folder;

    public bool IsThere { get; }
    public string Display { get; } = "";

    public Process Start(string program, params IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        start.Environment["DISPLAY"] = Display;
        start.Environment["XDG_DATA_HOME"] = folder;
        return Process.Start(start)!; // a program is always a new process
    }

    /// <summary>Uses mouse, keys and the window's frame.</summary>
    public void Do(string program, params string[] arguments)
    {
        using var process = Start(program, arguments);
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    /// <summary>How many colours the screen shows: an empty one has a single one, a picture hundreds.</summary>
    public int CountColors()
    {
        byte[] dump = File.ReadAllBytes(Path.Combine(folder, "Xvfb_screen0"));
        // the file's head tells its own length and how many entries of 12 bytes follow it
        int start =
            BinaryPrimitives.ReadInt32BigEndian(dump) + 12 * BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(76));
        var colors = new HashSet<int>();
        for (int i = start; i + 4 <= dump.Length; i += 4 * 7)
            colors.Add(BitConverter.ToInt32(dump, i));
        return colors.Count;
    }

    public void Dispose()
    {
        manager?.Kill();
        server?.Kill();
        server?.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }
}
