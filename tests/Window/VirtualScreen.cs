namespace Marchwyn.Tests.Window;

using System.Buffers.Binary;
using System.Diagnostics;
using System.Drawing;
using System.Runtime.InteropServices;
using Xunit;

/// <summary>A virtual X display with a window manager and input tools. Its frame buffer is a file.</summary>
public sealed class VirtualScreen : IDisposable
{
    private static readonly string[] Programs = ["Xvfb", "openbox", "xdotool", "wmctrl"];

    /// <summary>Windows without a frame in the upper left corner, so that screen and window coordinates agree.</summary>
    private const string ManagerSettings = """
        <openbox_config xmlns="http://openbox.org/3.4/rc"><applications><application class="*">
          <decor>no</decor><position force="yes"><x>0</x><y>0</y></position><focus>yes</focus>
        </application></applications></openbox_config>
        """;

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
        string settings = Path.Combine(folder, "openbox.xml");
        File.WriteAllText(settings, ManagerSettings);
        manager = Start("openbox", "--config-file", settings);
    }

    /// <summary>The data folder of programs started on this screen.</summary>
    public string DataFolder => folder;

    public bool IsAvailable { get; }
    public string Display { get; } = "";

    /// <summary>The Mesa driver that imitates a graphics card for programs started on this screen.</summary>
    public string Driver { get; init; } = "llvmpipe";

    /// <summary>Raw samples of the programs started on this screen go to this file, in place of a sound device.</summary>
    public string? SoundFile { get; init; }

    public Process Start(string program, params IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(program, arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        start.Environment["DISPLAY"] = Display;
        start.Environment["XDG_DATA_HOME"] = folder;
        start.Environment["GALLIUM_DRIVER"] = Driver;
        if (SoundFile is not null)
        {
            start.Environment["SDL_AUDIODRIVER"] = "disk";
            start.Environment["SDL_DISKAUDIOFILE"] = SoundFile;
        }
        // the server that a game starts ends this long after the game
        start.Environment["Server__IdleSeconds"] = "5";
        return Process.Start(start)!; // null only when a process is reused
    }

    /// <summary>Runs an input or window tool on this screen and waits for it to succeed.</summary>
    public void Run(string program, params string[] arguments)
    {
        using var process = Start(program, arguments);
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    /// <summary>Presses the left mouse button for a moment, and moves the pointer out of the way.</summary>
    public void Tap(int x, int y)
    {
        Run("xdotool", "mousemove", $"{x}", $"{y}", "mousedown", "1", "sleep", "0.1", "mouseup", "1");
        Run("xdotool", "mousemove", "1599", "899");
    }

    /// <summary>Counts the distinct colours on screen: one if it is blank, hundreds if the game has drawn.</summary>
    public int CountColors()
    {
        var pixels = ReadPixels(out _);
        var colors = new HashSet<int>();
        for (int i = 0; i < pixels.Length; i += 7)
            colors.Add(pixels[i]);
        return colors.Count;
    }

    /// <summary>Counts the pixels whose colour is visibly another on the other screen.</summary>
    public int CountDifferences(VirtualScreen other)
    {
        // two painters may round differently
        const int Tolerance = 12;
        var pixels = ReadPixels(out _);
        var otherPixels = other.ReadPixels(out _);
        int count = 0;
        for (int i = 0; i < pixels.Length; i++)
        {
            var (one, two) = (Color.FromArgb(pixels[i]), Color.FromArgb(otherPixels[i]));
            if (
                Math.Max(Math.Max(Math.Abs(one.R - two.R), Math.Abs(one.G - two.G)), Math.Abs(one.B - two.B))
                > Tolerance
            )
                count++;
        }
        return count;
    }

    public Color GetColor(int x, int y)
    {
        var pixels = ReadPixels(out int width);
        return Color.FromArgb(pixels[y * width + x]);
    }

    private ReadOnlySpan<int> ReadPixels(out int width)
    {
        byte[] dump = File.ReadAllBytes(Path.Combine(folder, "Xvfb_screen0"));
        int Read(int offset) => BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(offset));
        width = Read(48) / sizeof(int);
        // the header gives its own length and the number of 12-byte colour entries that follow it
        return MemoryMarshal.Cast<byte, int>(dump.AsSpan(Read(0) + 12 * Read(76)));
    }

    public void Dispose()
    {
        manager?.Kill();
        server?.Kill();
        server?.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }
}
