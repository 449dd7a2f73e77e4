namespace Marchwyn.Server;

using System.Net;
using System.Net.NetworkInformation;

/// <summary>
/// Finds the server on this machine that a game should join. An embedded one serves only certain games, so those of
/// another user or an older version may have taken some of the ports.
/// </summary>
/// <param name="firstPort">The port on which servers are hosted; the next ones are only for embedded ones.</param>
/// <param name="games">The games that an embedded server must be for.</param>
internal sealed class ServerSearch(int firstPort, string games) : IDisposable
{
    private const int PortCount = 16;

    /// <summary>How long a program may take to answer before it counts as another one.</summary>
    private static readonly TimeSpan AnswerTimeout = TimeSpan.FromSeconds(5);

    private readonly HttpClient http = new(
        // the system's proxy would look for the server on its own machine
        new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = false }
    )
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    /// <summary>The answer by which a game knows the embedded server that is for it.</summary>
    public static string Greet(string games) => $"{HttpEndpoints.Greeting}\ngames: {games}\n";

    /// <summary>The port with the server to join, or else the one to start a server on, and who uses it now.</summary>
    public async Task<(int Port, PortUser User)> FindAsync(CancellationToken cancellation)
    {
        var (tcp, udp) = (
            ListPorts(static machine => machine.GetActiveTcpListeners()),
            ListPorts(static machine => machine.GetActiveUdpListeners())
        );
        var users = await Task.WhenAll(
            Enumerable
                .Range(firstPort, Math.Min(PortCount, IPEndPoint.MaxPort + 1 - firstPort))
                .Select(async port =>
                    // Windows takes 2 s to refuse a closed port, but lists the open ones at once
                    (tcp?.Contains(port) == false ? null : await AskAsync(port, cancellation))
                    // the rooms need the port's other half
                    ?? (udp?.Contains(port) == true ? PortUser.OtherProgram : PortUser.Nobody)
                )
        );
        int index = Array.IndexOf(users, PortUser.OwnServer);
        // only games make way for each other; the player should be told about another program
        if (index < 0 && users[0] == PortUser.OthersServer)
            index = Array.IndexOf(users, PortUser.Nobody);
        index = Math.Max(index, 0);
        return (firstPort + index, users[index]);
    }

    public Task<HttpResponseMessage> GetAsync(int port, string path, CancellationToken cancellation) =>
        http.GetAsync($"http://127.0.0.1:{port}{path}", HttpCompletionOption.ResponseHeadersRead, cancellation);

    public void Dispose() => http.Dispose();

    /// <summary>Null if the system doesn't tell.</summary>
    private static HashSet<int>? ListPorts(Func<IPGlobalProperties, IPEndPoint[]> list)
    {
        try
        {
            return [.. list(IPGlobalProperties.GetIPGlobalProperties()).Select(static end => end.Port)];
        }
        catch (NetworkInformationException)
        {
            return null;
        }
    }

    /// <summary>Null if nobody listens after all.</summary>
    private async Task<PortUser?> AskAsync(int port, CancellationToken cancellation)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        timeout.CancelAfter(AnswerTimeout);
        try
        {
            using var response = await GetAsync(port, "/", timeout.Token);
            using var reader = new StreamReader(await response.Content.ReadAsStreamAsync(timeout.Token));
            char[] answer = new char[Greet(games).Length];
            return Identify(port, answer.AsSpan(0, await reader.ReadBlockAsync(answer, timeout.Token)));
        }
        catch (HttpRequestException exception) when (exception.HttpRequestError == HttpRequestError.ConnectionError)
        {
            return null;
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            // it speaks another protocol, or waits for the caller to begin
            return cancellation.IsCancellationRequested ? null : PortUser.OtherProgram;
        }
    }

    private PortUser Identify(int port, ReadOnlySpan<char> answer) =>
        answer.SequenceEqual(Greet(games)) ? PortUser.OwnServer
        : !answer.StartsWith(HttpEndpoints.Greeting) ? PortUser.OtherProgram
        : port == firstPort && answer.StartsWith(ServerStatus.Greeting) ? PortUser.HostedServer
        : PortUser.OthersServer;
}

internal enum PortUser
{
    Nobody,

    /// <summary>An embedded server for the games that search.</summary>
    OwnServer,

    /// <summary>A server for everybody.</summary>
    HostedServer,

    /// <summary>An embedded server for other games.</summary>
    OthersServer,
    OtherProgram,
}
