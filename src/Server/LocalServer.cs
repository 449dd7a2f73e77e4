namespace Marchwyn.Server;

using System.ComponentModel;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Marchwyn.Rooms.Protocol;

/// <summary>
/// Keeps a server available on this machine while the game runs: uses the one that is there for it, else starts one as a
/// second process of this program, and restarts it if it exits.
/// </summary>
public sealed class LocalServer : IDisposable
{
    internal const string KeepAlivePath = "/marchwyn/stay";

    private static readonly TimeSpan RetryDelay = TimeSpan.FromMilliseconds(50);
    private static readonly TimeSpan StartTimeout = TimeSpan.FromSeconds(15);

    /// <summary>How often to see whether a hosted server is still there, or what keeps one from starting.</summary>
    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(2);

    /// <summary>
    /// How long a hosted server that has ended may take to start again. A game that took its port at once would keep the
    /// host's friends out.
    /// </summary>
    private static readonly TimeSpan HostedRestartTime = TimeSpan.FromSeconds(30);

    /// <summary>A server that is ending looks like another program on its port for a moment.</summary>
    private static readonly TimeSpan EndingTime = TimeSpan.FromSeconds(1);

    private static readonly Guid[] Builds =
    [
        typeof(LocalServer).Module.ModuleVersionId,
        typeof(Transport).Module.ModuleVersionId,
    ];

    private readonly int firstPort;
    private readonly string games;
    private readonly Action<int> usePort;
    private readonly Action<string> log;
    private readonly string[] command;
    private readonly ServerSearch search;
    private readonly CancellationTokenSource disposal = new();
    private readonly TaskCompletionSource ready = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private Process? process;
    private long? lastStart;
    private long? takenSince;
    private long? lastHosted;
    private volatile bool isPortTaken;

    /// <param name="port">Where to look for a server. While one for other games is there, the next free port.</param>
    /// <param name="games">The games that share an embedded server, from <see cref="IdentifyGames"/>.</param>
    /// <param name="usePort">Called on any thread with the port on which the server is, or will be.</param>
    /// <param name="log">Called on any thread with what the server says, which is little unless something is wrong.</param>
    /// <param name="command">The command line that starts a server, but for its port and games.</param>
    public LocalServer(int port, string games, Action<int> usePort, Action<string> log, params string[] command)
    {
        (firstPort, this.games, this.usePort, this.log, this.command) = (port, games, usePort, log, command);
        search = new ServerSearch(port, games);
        _ = Task.Run(KeepAliveAsync);
    }

    /// <summary>
    /// Names the games that can share an embedded server: they have the same code, players' folder and tuning values.
    /// </summary>
    public static string IdentifyGames(Guid gameBuild, string playersFolder, string tuningFile)
    {
        Guid[] builds = [gameBuild, .. Builds];
        // a missing file is reported with the rest of the content
        byte[] tuning = File.Exists(tuningFile) ? File.ReadAllBytes(tuningFile) : [];
        string text = $"{string.Join(' ', builds)} {playersFolder} {Convert.ToHexString(SHA256.HashData(tuning))}";
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..32];
    }

    /// <summary>The command line that starts this program as a server.</summary>
    public static string[] GetCommand(string tuningFile)
    {
        string program = Environment.ProcessPath ?? "dotnet";
        string[] start =
            Path.GetFileNameWithoutExtension(program) == "dotnet"
                ? [program, Environment.GetCommandLineArgs()[0]]
                : [program];
        return [.. start, "--embedded", $"--tuning={tuningFile}"];
    }

    /// <summary>Completes when the server first responds.</summary>
    public Task Ready => ready.Task;

    /// <summary>Another program uses the port, and no server can start before that ends.</summary>
    public bool IsPortTaken => isPortTaken;

    public void Dispose()
    {
        disposal.Cancel();
        search.Dispose();
        process?.Dispose();
    }

    private async Task KeepAliveAsync()
    {
        while (!disposal.IsCancellationRequested)
        {
            var (port, user) = await search.FindAsync(disposal.Token).ConfigureAwait(false);
            ReportPort(isTaken: user is PortUser.OtherProgram or PortUser.OthersServer);
            // also while there is none: until then, requests should fail rather than reach a server for other games
            usePort(port);
            if (user == PortUser.OwnServer)
                await StayAsync(port).ConfigureAwait(false);
            else if (user == PortUser.HostedServer)
            {
                ready.TrySetResult();
                lastHosted = Stopwatch.GetTimestamp();
            }
            bool isHosted = lastHosted is { } last && Stopwatch.GetElapsedTime(last) < HostedRestartTime;
            if (user == PortUser.Nobody && !isHosted)
                await StartAsync().ConfigureAwait(false);
            await WaitAsync(isHosted || isPortTaken ? CheckInterval : RetryDelay).ConfigureAwait(false);
        }
    }

    private async Task WaitAsync(TimeSpan time) =>
        await Task.Delay(time, disposal.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

    private void ReportPort(bool isTaken)
    {
        takenSince = isTaken ? takenSince ?? Stopwatch.GetTimestamp() : null;
        bool isOther = takenSince is { } start && Stopwatch.GetElapsedTime(start) > EndingTime;
        if (isOther && !isPortTaken)
            log($"port {firstPort} is used by another program: close that, or choose another --port");
        isPortTaken = isOther;
    }

    /// <summary>Stays with an embedded server until it or the game ends.</summary>
    private async Task StayAsync(int port)
    {
        try
        {
            using var response = await search.GetAsync(port, KeepAlivePath, disposal.Token);
            // it refuses when it is just ending
            if (!response.IsSuccessStatusCode)
                return;
            ready.TrySetResult();
            await response.Content.CopyToAsync(Stream.Null, disposal.Token);
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            // the server or the game has ended
        }
    }

    /// <summary>Starts a server, and waits until it answers.</summary>
    private async Task StartAsync()
    {
        // one that ends at once is not started again in every moment
        if (lastStart is { } last && Stopwatch.GetElapsedTime(last) < CheckInterval)
            return;
        using var turn = TryTakeTurn();
        // another window may have started one just before
        if (turn is null || await search.FindAsync(disposal.Token) is not (var port, PortUser.Nobody))
            return;
        long start = Stopwatch.GetTimestamp();
        lastStart = start;
        if (disposal.IsCancellationRequested || !TryStartProcess(port))
            return;
        while (process is { HasExited: false } && Stopwatch.GetElapsedTime(start) < StartTimeout)
        {
            await WaitAsync(RetryDelay);
            if (disposal.IsCancellationRequested || (await search.FindAsync(disposal.Token)).User == PortUser.OwnServer)
                return;
        }
    }

    /// <summary>
    /// Lets one window after the other start a server: two at once could each find another port free, and would not meet.
    /// Null while it is another one's turn.
    /// </summary>
    private Stream? TryTakeTurn()
    {
        string file = Path.Combine(Path.GetTempPath(), $"marchwyn-{games}.start");
        try
        {
            return new FileStream(
                file,
                FileMode.OpenOrCreate,
                FileAccess.Write,
                FileShare.None,
                bufferSize: 0,
                FileOptions.DeleteOnClose
            );
        }
        catch (IOException) when (File.Exists(file))
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // no place for the file is no reason to play without a server
            return Stream.Null;
        }
    }

    private bool TryStartProcess(int port)
    {
        // the server outlives the game, so it must not inherit the game's output and keep that pipe open
        var start = new ProcessStartInfo(command[0], [.. command.Skip(1), $"--port={port}", $"--games={games}"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            // on Windows it would keep the game's console open, or end when that is closed
            CreateNoWindow = true,
        };
        process?.Dispose();
        process = new Process { StartInfo = start };
        process.OutputDataReceived += ForwardOutput;
        process.ErrorDataReceived += ForwardOutput;
        try
        {
            process.Start();
        }
        catch (Win32Exception exception)
        {
            log($"the game's server does not start: {exception.Message}");
            return false;
        }
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        return true;
    }

    private void ForwardOutput(object sender, DataReceivedEventArgs line)
    {
        if (line.Data != null)
            log(line.Data);
    }
}
