namespace Marchwyn.Tests.Server;

using System.Diagnostics;
using Marchwyn.Server;

/// <summary>A server as a host starts it, in a process of its own.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly Process process;

    /// <summary>Returns when the server listens.</summary>
    public ServerProcess(params string[] options)
    {
        string[] ports = [$"--port={Port}", $"--clusterPort={Ports.Free()}"];
        string[] command = ["dotnet", typeof(ServerProgram).Assembly.Location, .. ports, .. options];
        // nohup hides the terminal's end from all that it starts, so also from tests and their servers
        if (OperatingSystem.IsLinux())
            command = ["env", "--default-signal=HUP", .. command];
        var start = new ProcessStartInfo(command[0], command[1..]) { RedirectStandardOutput = true };
        process = Process.Start(start)!; // null only when a process is reused
        while (process.StandardOutput.ReadLine() is { } line && !line.Contains("listening")) { }
    }

    public int Port { get; } = Ports.Free();

    /// <summary>Asks the server to stop, as systemd does, or as a closed terminal with "HUP".</summary>
    public void Terminate(string signal = "TERM") =>
        Process.Start("kill", ["-s", signal, $"{process.Id}"]).WaitForExit();

    /// <summary>What the server logged since it listened, and its exit code.</summary>
    public async Task<(string Log, int ExitCode)> WaitForEndAsync(TimeSpan timeout)
    {
        string log = await process.StandardOutput.ReadToEndAsync().WaitAsync(timeout);
        await process.WaitForExitAsync().WaitAsync(timeout);
        return (log, process.ExitCode);
    }

    public void Dispose()
    {
        process.Kill();
        process.Dispose();
    }
}
