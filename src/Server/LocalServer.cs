namespace Marchwyn.Server;

using System.Diagnostics;
using System.Net.NetworkInformation;

/// <summary>
/// Keeps a server available on this machine while the game runs: uses the one that is there, else starts one as a
/// second process of this program, and restarts it if it exits.
/// </summary>
public sealed class LocalServer : IDisposable
{
    internal const string KeepAlivePath = "/marchwyn/stay";

    private static readonly TimeSpan RetryDelay = TimeSpan.FromMilliseconds(50);
    private static readonly TimeSpan StartTimeout = TimeSpan.FromSeconds(15);

    /// <summary>How often to see whether a server that somebody hosts on this machine is still there.</summary>
    private static readonly TimeSpan HostedServerInterval = TimeSpan.FromSeconds(2);

    /// <summary>How long a program may take to answer before it counts as another one.</summary>
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(5);

    private readonly int port;
    private readonly HttpClient http;
    private readonly string[] command;
    private readonly CancellationTokenSource disposal = new();
    private readonly TaskCompletionSource ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Process? process;
    private volatile bool isPortTaken;

    /// <param name="port">The port to look for a server on.</param>
    /// <param name="command">The command line that starts a server.</param>
    public LocalServer(int port, params string[] command)
    {
        this.port = port;
        this.command = command;
        http = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false })
        {
            BaseAddress = new Uri($"http://127.0.0.1:{port}"),
            Timeout = Timeout.InfiniteTimeSpan,
        };
        _ = Task.Run(KeepAliveAsync);
    }

    /// <summary>The command line that starts this program as a server.</summary>
    public static string[] GetCommand(int port, string tuningFile)
    {
        string program = Environment.ProcessPath ?? "dotnet";
        string[] start =
            Path.GetFileNameWithoutExtension(program) == "dotnet"
                ? [program, Environment.GetCommandLineArgs()[0]]
                : [program];
        return [.. start, "--embedded", $"--port={port}", $"--tuning={tuningFile}"];
    }

    /// <summary>Completes when the server first responds.</summary>
    public Task Ready => ready.Task;

    /// <summary>Another program uses the port, and no server can start before that ends.</summary>
    public bool IsPortTaken => isPortTaken;

    public void Dispose()
    {
        disposal.Cancel();
        http.Dispose();
        process?.Dispose();
    }

    private async Task KeepAliveAsync()
    {
        long started = 0;
        while (!disposal.IsCancellationRequested)
        {
            bool? isServer = IsPortOpen() ? await IsServerAsync().ConfigureAwait(false) : null;
            // a server that is just ending breaks off like a program that speaks another protocol
            if (isServer == false && !isPortTaken)
            {
                await Task.Delay(RetryDelay).ConfigureAwait(false);
                isServer = IsPortOpen() ? await IsServerAsync().ConfigureAwait(false) : null;
            }
            ReportPort(isTaken: isServer == false);
            if (isServer == true && await TryStayAsync().ConfigureAwait(false))
            {
                started = 0;
                continue;
            }
            if (disposal.IsCancellationRequested)
                return;
            if (isPortTaken)
            {
                await Task.Delay(HostedServerInterval, disposal.Token)
                    .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
                continue;
            }
            if (started == 0 || TimeProvider.System.GetElapsedTime(started) > StartTimeout)
            {
                StartProcess();
                started = TimeProvider.System.GetTimestamp();
            }
            await Task.Delay(RetryDelay, disposal.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    /// <summary>Windows takes 2 s to refuse a closed port, but lists the open ones at once.</summary>
    private bool IsPortOpen()
    {
        try
        {
            return IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Any(end => end.Port == port);
        }
        catch (NetworkInformationException)
        {
            return true; // unknown, so try it
        }
    }

    /// <summary>Whether it is a game's server that uses the port; null if nobody does after all.</summary>
    private async Task<bool?> IsServerAsync()
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(disposal.Token);
        timeout.CancelAfter(AnswerTimeout);
        try
        {
            using var response = await http.GetAsync("/", HttpCompletionOption.ResponseHeadersRead, timeout.Token);
            using var reader = new StreamReader(await response.Content.ReadAsStreamAsync(timeout.Token));
            char[] start = new char[HttpEndpoints.Greeting.Length];
            await reader.ReadBlockAsync(start, timeout.Token);
            return start.AsSpan().SequenceEqual(HttpEndpoints.Greeting);
        }
        catch (HttpRequestException exception) when (exception.HttpRequestError == HttpRequestError.ConnectionError)
        {
            return null;
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            // it speaks another protocol, or waits for the caller to begin
            return disposal.IsCancellationRequested ? null : false;
        }
    }

    private void ReportPort(bool isTaken)
    {
        if (isTaken && !isPortTaken)
            Console.Error.WriteLine($"port {port} is used by another program: close that, or choose another --port");
        isPortTaken = isTaken;
    }

    /// <summary>Stays with the server until it or the game ends; false if none answered.</summary>
    private async Task<bool> TryStayAsync()
    {
        bool hasAnswered = false;
        try
        {
            using var response = await http.GetAsync(
                KeepAlivePath,
                HttpCompletionOption.ResponseHeadersRead,
                disposal.Token
            );
            hasAnswered = true;
            ready.TrySetResult();
            // the response of an embedded server ends only when the server does
            if (response.IsSuccessStatusCode)
                await response.Content.CopyToAsync(Stream.Null, disposal.Token);
            else
                await Task.Delay(HostedServerInterval, disposal.Token);
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            // the server or the game has ended
        }
        return hasAnswered;
    }

    private void StartProcess()
    {
        // the server outlives the game, so it must not inherit the game's output and keep that pipe open
        var start = new ProcessStartInfo(command[0], command.Skip(1))
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // on Windows it would keep the game's console open, or end when that is closed
            CreateNoWindow = true,
        };
        process = new Process { StartInfo = start };
        process.OutputDataReceived += ForwardOutput;
        process.ErrorDataReceived += ForwardOutput;
        process.Start();
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    private static void ForwardOutput(object sender, DataReceivedEventArgs line)
    {
        if (line.Data != null)
            Console.Error.WriteLine(line.Data);
    }
}
