namespace Marchwyn.Server;

using System.Diagnostics;
using System.Reflection;

/// <summary>
/// Sees to it that a server answers on this machine while the game runs: joins the one that is there,
/// else starts one as a second process of this program, and does so again should it ever fall.
/// </summary>
public sealed class LocalServer : IDisposable
{
    internal const string StayAddress = "/marchwyn/stay";

    private static readonly TimeSpan RetryPause = TimeSpan.FromMilliseconds(50);
    private static readonly TimeSpan StartPatience = TimeSpan.FromSeconds(15);

    private readonly HttpClient http;
    private readonly string[] command;
    private readonly CancellationTokenSource gone = new();
    private readonly TaskCompletionSource ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Process? process;

    /// <param name="port">The port to look for a server on.</param>
    /// <param name="command">What starts one; this program itself by default.</param>
    public LocalServer(int port, params string[] command)
    {
        this.command = command.Length > 0 ? command : [.. OwnCommand(), "--embedded", $"--port={port}"];
        http = new HttpClient { BaseAddress = new Uri($"http://127.0.0.1:{port}"), Timeout = Timeout.InfiniteTimeSpan };
        _ = Task.Run(StayAsync);
    }

    /// <summary>Done as soon as the server answers.</summary>
    public Task Ready => ready.Task;

    public void Dispose()
    {
        gone.Cancel();
        http.Dispose();
        process?.Dispose();
    }

    private async Task StayAsync()
    {
        long started = 0;
        while (!gone.IsCancellationRequested)
        {
            try
            {
                await using var stay = await http.GetStreamAsync(StayAddress, gone.Token);
                ready.TrySetResult();
                started = 0;
                // the answer ends only with the server
                await stay.CopyToAsync(Stream.Null, gone.Token);
            }
            catch (Exception fault) when (fault is HttpRequestException or IOException)
            {
                if (started == 0 || TimeProvider.System.GetElapsedTime(started) > StartPatience)
                {
                    StartProcess();
                    started = TimeProvider.System.GetTimestamp();
                }

                await Task.Delay(RetryPause, gone.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            }
            catch (OperationCanceledException)
            {
                return;
            }
        }
    }

    private void StartProcess()
    {
        // the server outlives the game: it must not keep the game's own output open for whoever reads that to its end
        var start = new ProcessStartInfo(command[0], command.Skip(1))
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        process = new Process { StartInfo = start };
        process.OutputDataReceived += PassOn;
        process.ErrorDataReceived += PassOn;
        process.Start();
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    private static void PassOn(object sender, DataReceivedEventArgs line)
    {
        if (line.Data != null)
            Console.Error.WriteLine(line.Data);
    }

    private static string[] OwnCommand()
    {
        string program = Environment.ProcessPath ?? "dotnet";
        return Path.GetFileNameWithoutExtension(program) == "dotnet"
            ? [program, Assembly.GetEntryAssembly()!.Location]
            : [program]; // a managed program always has an entry
    }
}
