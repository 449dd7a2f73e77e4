namespace Marchwyn.Desktop.Services;

using System.Net.Http.Headers;
using System.Text;
using System.Threading.Channels;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Services;

/// <summary>
/// Writes each event as a line of JSON into the profile's folder. If the settings name an address, an upload posts the
/// unsent lines to it. Writing and uploading have a task each, so a slow service holds up no line.
/// </summary>
internal sealed class FileAnalyticsSink : IAnalyticsSink, IDisposable
{
    private const int LinesPerRequest = 500;

    private static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(10);

    private readonly AnalyticsFile file;
    private readonly Uri? address;
    private readonly string key;
    private readonly string session = Guid.NewGuid().ToString("N");
    private readonly CancellationTokenSource exit = new();

    /// <summary>Null stands for an upload, which must follow the lines before it.</summary>
    private readonly Channel<string?> lines = Channel.CreateUnbounded<string?>();

    /// <summary>One waiting upload serves any number of requests.</summary>
    private readonly Channel<bool> uploads = Channel.CreateBounded<bool>(1);
    private readonly Task writing;
    private readonly Task uploading;
    private string version = "";
    private string environment = "";

    public FileAnalyticsSink(AnalyticsFile file, ServiceSettings settings)
    {
        this.file = file;
        key = settings.AnalyticsKey;
        if (Uri.TryCreate(settings.AnalyticsUrl, UriKind.Absolute, out var url) && url.Scheme is "http" or "https")
            address = url;
        else if (settings.AnalyticsUrl.Length > 0)
            Log.Warning("analyticsUrl is ignored: it is no http or https address");
        writing = Task.Run(WriteAsync);
        uploading = address is null ? Task.CompletedTask : Task.Run(UploadAsync);
    }

    public bool IsAvailable => true;

    /// <summary>How long the last upload may delay the end of the process; the rest goes out in the next run.</summary>
    public TimeSpan ExitTimeout { get; init; } = TimeSpan.FromSeconds(0.5);

    public void Start(string clientVersion, bool isTestDevice)
    {
        version = clientVersion;
        environment = isTestDevice ? "development" : "live";
        // what the last run could not send
        Upload();
    }

    public void Record(string eventName, JSONObject parameters) =>
        lines.Writer.TryWrite(
            new JSONObject
            {
                ["time"] = DateTime.UtcNow.ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'"),
                ["event"] = eventName,
                ["parameters"] = parameters,
                ["session"] = session,
                ["version"] = version,
                ["environment"] = environment,
            }.ToText()
        );

    public void Upload() => lines.Writer.TryWrite(null);

    public void Dispose()
    {
        if (!lines.Writer.TryComplete())
            return;
        writing.Wait();
        exit.CancelAfter(ExitTimeout);
        uploading.Wait();
        exit.Dispose();
    }

    /// <summary>The lines as they leave the machine: without the player's name, and without damaged ones.</summary>
    private static string CreateBody(List<string> unsent)
    {
        var body = new StringBuilder();
        foreach (string line in unsent)
        {
            if (JSONObject.Parse(line) is not { IsObject: true } record)
                continue;
            if (record["parameters"] is { IsObject: true } parameters)
                parameters["playerName"] = null;
            body.Append(record.ToText()).Append('\n');
        }
        return body.ToString();
    }

    private async Task WriteAsync()
    {
        await foreach (string? line in lines.Reader.ReadAllAsync())
        {
            try
            {
                if (line is null)
                    uploads.Writer.TryWrite(true);
                else
                    file.Append(line);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.WarnOnce($"analytics events are not recorded: {exception.Message}");
            }
        }
        uploads.Writer.Complete();
    }

    private async Task UploadAsync()
    {
        // a redirect would turn the POST into a GET, whose success would count as delivery
        using var client = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false })
        {
            Timeout = RequestTimeout,
        };
        await foreach (bool _ in uploads.Reader.ReadAllAsync())
        {
            try
            {
                while (file.ReadUnsent(LinesPerRequest) is ({ Count: > 0 } unsent, var end))
                {
                    if (CreateBody(unsent) is { Length: > 0 } body)
                        await PostAsync(client, body);
                    file.MarkSent(end);
                }
            }
            catch (Exception exception)
                when (exception
                        is HttpRequestException
                            or OperationCanceledException
                            or FormatException
                            or IOException
                            or UnauthorizedAccessException
                )
            {
                // a format error's message may quote the key
                Log.Info(
                    $"analytics upload failed: {(exception is FormatException ? "analyticsKey is invalid" : exception.Message)}"
                );
            }
        }
    }

    private async Task PostAsync(HttpClient client, string body)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, address);
        request.Content = new StringContent(body, Encoding.UTF8, "application/x-ndjson");
        if (key.Length > 0)
            request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", key);
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, exit.Token);
        response.EnsureSuccessStatusCode();
    }
}
