namespace Marchwyn.Desktop;

using System.Runtime.InteropServices;
using System.Text;
using Marchwyn.Core;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;

/// <summary>
/// Keeps the log of each of the last runs in the profile's folder, for the player who reports a fault. Any thread may
/// write to it. A line that can't be written is dropped: the console had it.
/// </summary>
internal sealed class LogFile
{
    private const int MaxRuns = 10;

    private readonly Lock gate = new();
    private readonly string profileFolder;
    private readonly string folder;
    private readonly string path;
    private readonly int maxBytes;

    /// <summary>The end of the run's beginning, which is kept when the rest gets too long.</summary>
    private long beginningEnd;

    public LogFile(string profileFolder, DateTime start, int maxBytes = 200_000)
    {
        this.profileFolder = profileFolder;
        this.maxBytes = maxBytes;
        folder = Path.Combine(profileFolder, "logs");
        path = Path.Combine(folder, $"{start:yyyy-MM-dd_HH.mm.ss}.log");
        Try(DeleteOldest);
        Write($"Marchwyn {Helpers.GetBundleVersion()} on {RuntimeInformation.OSDescription}");
    }

    /// <summary>From now on keeps all that is logged, and the exception that ends the process.</summary>
    public static void Start(string profileFolder)
    {
        var file = new LogFile(profileFolder, DateTime.Now);
        Log.Written += (level, text) => file.Write(level == LogLevel.Info ? text : $"{level}: {text}");
        AppDomain.CurrentDomain.UnhandledException += (_, crash) => file.Write($"Crash: {crash.ExceptionObject}");
    }

    public void Write(string text)
    {
        // a server's reply or a peer's message may be in it, of any length
        string line = $"{DateTime.Now:HH:mm:ss.fff} {text[..Math.Min(text.Length, maxBytes / 8)]}\n";
        lock (gate)
            Try(() => Append(Encoding.UTF8.GetBytes(line)));
    }

    private static void Try(Action access)
    {
        try
        {
            access();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // to log this would come back here
        }
    }

    private void Append(byte[] line)
    {
        if (DiskSpace.IsScarce(profileFolder))
            return;
        Directory.CreateDirectory(folder);
        using var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.Read);
        if (file.Length <= maxBytes / 2)
            beginningEnd = file.Length;
        else if (file.Length + line.Length > maxBytes)
        {
            file.SetLength(beginningEnd);
            file.Position = beginningEnd;
            file.Write("[…]\n"u8);
        }
        file.Position = file.Length;
        file.Write(line);
    }

    private void DeleteOldest()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (string old in Directory.GetFiles(folder, "*.log").Order(StringComparer.Ordinal).SkipLast(MaxRuns - 1))
            File.Delete(old);
    }
}
