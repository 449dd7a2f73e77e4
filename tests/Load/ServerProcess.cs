namespace Marchwyn.Tests.Load;

using System.Diagnostics;
using Marchwyn.Server;

/// <summary>The server under load, in its own process so that its memory and CPU time can be measured.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process process;
    private readonly int port;

    /// <summary>In memory where that is possible: the goals are the server's and not the disk's.</summary>
    private readonly DirectoryInfo folder = Directory.CreateDirectory(
        Path.Combine(
            Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(),
            $"marchwyn-load-{Path.GetRandomFileName()}"
        )
    );
    private TimeSpan usedBefore;
    private long sampledAt = Stopwatch.GetTimestamp();

    public ServerProcess(LoadSettings settings)
    {
        port = settings.Port;
        string? database = settings.UsesPostgres
            ? PostgresServer.NewDatabaseOption()
            : $"\"--database={Path.Combine(folder.FullName, "backend.db")}\"";
        if (database is null)
            throw new InvalidOperationException("PostgreSQL is not installed");
        string options = $"--address 127.0.0.1 --port {port} {database} {settings.ServerOptions}";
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

    public async Task WaitUntilReadyAsync()
    {
        using var http = new HttpClient();
        while (!process.HasExited)
        {
            try
            {
                await http.GetStringAsync($"http://127.0.0.1:{port}/");
                return;
            }
            catch (HttpRequestException)
            {
                await Task.Delay(100);
            }
        }
        throw new InvalidOperationException("the server has ended");
    }

    /// <summary>The average number of busy cores since the previous call.</summary>
    public double SampleCores()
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
        process.WaitForExit();
        process.Dispose();
        folder.Delete(recursive: true);
    }
}
