namespace Marchwyn.Tests.Server;

using System.ComponentModel;
using System.Diagnostics;
using Xunit;

/// <summary>A Redis process for one test. The test is skipped where Redis is not installed.</summary>
internal sealed class RedisServer : IDisposable
{
    private readonly int port = Ports.Free();
    private Process process;

    private RedisServer() => process = StartProcess(port);

    public string Address => $"127.0.0.1:{port}";

    public static RedisServer Start() => new();

    /// <summary>It keeps nothing on disk.</summary>
    public void RestartWithoutData()
    {
        Dispose();
        process = StartProcess(port);
    }

    private static Process StartProcess(int port)
    {
        try
        {
            var start = new ProcessStartInfo(
                "redis-server",
                $"--port {port} --bind 127.0.0.1 --save \"\" --appendonly no"
            )
            {
                RedirectStandardOutput = true,
            };
            var process = Process.Start(start)!; // null only when a process is reused
            // Redis prints a line when it is ready
            while (process.StandardOutput.ReadLine() is { } line && !line.Contains("Ready to accept")) { }
            process.StandardOutput.ReadToEndAsync();
            return process;
        }
        catch (Win32Exception)
        {
            Assert.Skip("redis-server is not installed");
            throw;
        }
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
