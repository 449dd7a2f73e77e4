namespace Marchwyn.Tests.Load;

using System.Diagnostics;
using Marchwyn.Server;

/// <summary>The server under load, as a process of its own, so that its memory and time can be told.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process process;
    private TimeSpan usedBefore;
    private long sampledAt = Stopwatch.GetTimestamp();

    public ServerProcess(LoadSettings settings)
    {
        string options = $"--address 127.0.0.1 --port {settings.Port} {settings.ServerOptions}";
        process = Process.Start("dotnet", $"{typeof(ServerProgram).Assembly.Location} {options}");
    }

    public long Megabytes
    {
        get
        {
            process.Refresh();
            return process.WorkingSet64 / (1024 * 1024);
        }
    }

    public bool HasFallen => process.HasExited;

    /// <summary>Processor cores that it kept busy since the last question.</summary>
    public double Cores()
    {
        process.Refresh();
        var used = process.TotalProcessorTime;
        double cores = (used - usedBefore) / Stopwatch.GetElapsedTime(sampledAt);
        (usedBefore, sampledAt) = (used, Stopwatch.GetTimestamp());
        return cores;
    }

    public void Dispose()
    {
        process.Kill();
        process.Dispose();
    }
}
