namespace Marchwyn.Tests.Window;

using System.Buffers.Binary;
using System.Diagnostics;
using Xunit;

/// <summary>A virtual X display with a window manager and input tools. Its frame buffer is a file.</summary>
public sealed class VirtualScreen : IDisposable
{
    private static readonly string[] Programs = ["Xvfb", "openbox", "xdotool", "wmctrl"];

    private readonly string folder = Directory.CreateTempSubdirectory("screen").FullName;
    private readonly Process? server;
    private readonly Process? manager;

    public VirtualScreen()
    {
        string[] path = (System.Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator);
        IsAvailable = Programs.All(program => path.Any(directory => File.Exists(Path.Combine(directory, program))));
        if (!IsAvailable)
            return;
        // the server picks a free display and prints its number
        server = Start("sh", "-c", $"exec Xvfb -displayfd 1 -screen 0 1600x900x24 -nolisten tcp -fbdir '{folder}'");
        Display = ":" + server.StandardOutput.ReadLine();
        manager = Start("openbox");
    }

    /// <summary>The data folder of programs started on this screen.</summary>
    public string DataFolder => folder;

    public bool IsAvailable { get; }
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
        return Process.Start(start)!; // null only when a process is reused
    }

    /// <summary>Runs an input or window tool on this screen and waits for it to succeed.</summary>
    public void Run(string program, params string[] arguments)
    {
        using var process = Start(program, arguments);
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    /// <summary>Counts the distinct colours on screen: one if it is blank, hundreds if the game has drawn.</summary>
    public int CountColors()
    {
        byte[] dump = File.ReadAllBytes(Path.Combine(folder, "Xvfb_screen0"));
        // the header gives its own length and the number of 12-byte colour entries that follow it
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
