namespace Marchwyn.Engine.Data;

using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Marchwyn.Engine.Routines;

/// <summary>
/// An HTTP request that is sent once and then polled until <see cref="IsDone"/>; only then is the response valid. It
/// never throws.
/// </summary>
public sealed class WebRequest : IWaitable
{
    // the system proxy can't reach a server on this machine, so loopback requests bypass it
    private static readonly HttpClient ProxiedClient = CreateClient(useProxy: true);
    private static readonly HttpClient DirectClient = CreateClient(useProxy: false);

    private readonly HttpRequestMessage message;
    private readonly Dictionary<string, string> responseHeaders = new(StringComparer.OrdinalIgnoreCase);
    private volatile bool isDone;

    private WebRequest(HttpMethod method, string address, byte[]? body, string? contentType)
    {
        message = new(method, Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri : null);
        if (body == null)
            return;

        message.Content = new ByteArrayContent(body);
        if (contentType != null)
            message.Content.Headers.ContentType = new MediaTypeHeaderValue(contentType);
    }

    public float TimeoutSeconds { get; set; } = 30;

    /// <summary>A response larger than this after decompression is aborted.</summary>
    public int MaxResponseBytes { get; set; } = 8 << 20;

    public bool IsDone => isDone;

    /// <summary>The status code, or 0 if there was no response.</summary>
    public int StatusCode { get; private set; }

    /// <summary>Why there was no response; null if there was one, whatever its status.</summary>
    public string? Error { get; private set; }

    /// <summary>Whether the status is 2xx. An error response may have a body too.</summary>
    public bool HasSucceeded => StatusCode is >= 200 and < 300;

    public byte[] Bytes { get; private set; } = [];

    public string Text => Encoding.UTF8.GetString(Bytes);

    public static WebRequest Get(string address) => new(HttpMethod.Get, address, null, null);

    public static WebRequest Delete(string address) => new(HttpMethod.Delete, address, null, null);

    public static WebRequest Post(string address, WebForm form) =>
        new(HttpMethod.Post, address, form.ToBytes(), "application/x-www-form-urlencoded");

    /// <summary>Sends the bytes as they are, without a content type.</summary>
    public static WebRequest Put(string address, byte[] body) => new(HttpMethod.Put, address, body, null);

    public WebRequest SetHeader(string name, string value)
    {
        if (message.Headers.TryAddWithoutValidation(name, value) || message.Content is not { } body)
            return this;

        // a content header, such as Content-Type
        body.Headers.Remove(name);
        body.Headers.TryAddWithoutValidation(name, value);
        return this;
    }

    /// <summary>A response header, with repeated values joined by commas; null if it is missing.</summary>
    public string? GetHeader(string name) => responseHeaders.GetValueOrDefault(name);

    public WebRequest Send()
    {
        if (message.RequestUri is { Scheme: "http" or "https" })
        {
            _ = Task.Run(SendAsync);
            return this;
        }

        Error = "not a web address";
        isDone = true;
        return this;
    }

    private static HttpClient CreateClient(bool useProxy) =>
        new(
            new SocketsHttpHandler
            {
                AutomaticDecompression = DecompressionMethods.All,
                ConnectCallback = ConnectAsync,
                PooledConnectionLifetime = TimeSpan.FromMinutes(5),
                UseCookies = false,
                UseProxy = useProxy,
            }
        )
        {
            Timeout = Timeout.InfiniteTimeSpan,
        };

    /// <summary>
    /// Tries IPv4 first. The game's server has no other, and a home router may leave IPv6 requests without an answer
    /// for ever, so a name with both addresses would never be reached.
    /// </summary>
    private static async ValueTask<Stream> ConnectAsync(
        SocketsHttpConnectionContext context,
        CancellationToken cancellation
    )
    {
        var (host, port) = (context.DnsEndPoint.Host, context.DnsEndPoint.Port);
        var addresses = await Dns.GetHostAddressesAsync(host, cancellation);
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(
                [.. addresses.OrderByDescending(address => address.AddressFamily == AddressFamily.InterNetwork)],
                port,
                cancellation
            );
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private async Task SendAsync()
    {
        try
        {
            using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(TimeoutSeconds));
            var client = message.RequestUri is { IsLoopback: true } ? DirectClient : ProxiedClient;
            using var response = await client.SendAsync(
                message,
                HttpCompletionOption.ResponseHeadersRead,
                timeout.Token
            );
            Bytes = await ReadAsync(await response.Content.ReadAsStreamAsync(timeout.Token), timeout.Token);
            foreach (var (name, values) in response.Headers.Concat(response.Content.Headers))
                responseHeaders[name] = string.Join(", ", values);
            StatusCode = (int)response.StatusCode;
        }
        catch (OperationCanceledException)
        {
            Error = $"no response within {TimeoutSeconds} s";
        }
        catch (Exception exception)
        {
            Error = exception.Message;
        }
        finally
        {
            message.Dispose();
            isDone = true;
        }
    }

    private async Task<byte[]> ReadAsync(Stream response, CancellationToken cancellation)
    {
        using var body = new MemoryStream();
        var buffer = new byte[16 << 10];
        int count;
        while ((count = await response.ReadAsync(buffer, cancellation)) > 0)
        {
            if (body.Length + count > MaxResponseBytes)
                throw new InvalidDataException($"the response is longer than {MaxResponseBytes} bytes");
            body.Write(buffer, 0, count);
        }
        return body.ToArray();
    }
}
