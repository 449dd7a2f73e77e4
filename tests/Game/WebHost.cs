namespace Marchwyn.Tests.Game;

using System.Collections.Concurrent;
using System.Net;

/// <summary>A small web server on this machine that treats all requests alike.</summary>
internal sealed class WebHost : IDisposable
{
    private readonly HttpListener listener = new();
    private readonly Func<HttpListenerContext, byte[]?> answer;

    /// <param name="answer">What to send; null leaves the request without an answer.</param>
    public WebHost(Func<HttpListenerContext, byte[]?> answer)
    {
        this.answer = answer;
        listener.Prefixes.Add($"http://127.0.0.1:{Port}/");
        listener.Start();
        _ = AnswerAsync();
    }

    public int Port { get; } = Ports.Free();

    /// <summary>The paths that were asked for.</summary>
    public ConcurrentQueue<string> Asked { get; } = new();

    public void Dispose() => listener.Close();

    private async Task AnswerAsync()
    {
        while (listener.IsListening)
        {
            var request = await listener.GetContextAsync();
            Asked.Enqueue(request.Request.Url!.AbsolutePath); // a request that was read has an address
            if (answer(request) is { } bytes)
                request.Response.Close(bytes, willBlock: false);
        }
    }
}
