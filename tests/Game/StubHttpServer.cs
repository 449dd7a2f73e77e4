namespace Marchwyn.Tests.Game;

using System.Collections.Concurrent;
using System.Net;

/// <summary>A loopback HTTP server that answers all requests with one handler.</summary>
internal sealed class StubHttpServer : IDisposable
{
    private readonly HttpListener listener = new();
    private readonly Func<HttpListenerContext, byte[]?> answer;

    /// <param name="answer">What to send; null leaves the request without an answer.</param>
    public StubHttpServer(Func<HttpListenerContext, byte[]?> answer)
    {
        this.answer = answer;
        listener.Prefixes.Add($"http://127.0.0.1:{Port}/");
        listener.Start();
        _ = ServeAsync();
    }

    public int Port { get; } = Ports.Free();

    /// <summary>The requested paths.</summary>
    public ConcurrentQueue<string> RequestedPaths { get; } = new();

    public void Dispose() => listener.Close();

    private async Task ServeAsync()
    {
        while (listener.IsListening)
        {
            var request = await listener.GetContextAsync();
            RequestedPaths.Enqueue(request.Request.Url!.AbsolutePath); // a request that was read has an address
            if (answer(request) is { } bytes)
                request.Response.Close(bytes, willBlock: false);
        }
    }
}
