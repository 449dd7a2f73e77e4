namespace Marchwyn.Desktop.Services;

using System.Net;
using System.Net.Sockets;
using System.Text;

/// <summary>Listens on a free port of this machine for the browser that comes back from the login provider.</summary>
internal sealed class LoopbackRedirect : IDisposable
{
    private const string Page = """
        <!doctype html><meta charset="utf-8"><title>Marchwyn</title>
        <body style="font: 1.5em sans-serif; text-align: center; margin-top: 30vh; color: white; background: #1a2140">
        You can close this page and return to Marchwyn.
        """;

    // the answer has come even if the browser hangs up before it has the page
    private readonly HttpListener listener = new() { IgnoreWriteExceptions = true };

    public LoopbackRedirect()
    {
        Address = $"http://127.0.0.1:{FindFreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
    }

    public string Address { get; }

    /// <summary>The query of the redirect that carries this state. Any page can call the port: others are refused.</summary>
    public async Task<string> ReceiveAsync(string state, CancellationToken cancellation)
    {
        while (true)
        {
            var context = await listener.GetContextAsync().WaitAsync(cancellation);
            if (context.Request is { Url.Query: var query } request && request.QueryString["state"] == state)
            {
                context.Response.ContentType = "text/html";
                context.Response.Close(Encoding.UTF8.GetBytes(Page), willBlock: true);
                return query;
            }
            context.Response.StatusCode = (int)HttpStatusCode.NotFound;
            context.Response.Close();
        }
    }

    public void Dispose() => listener.Close();

    // HttpListener can't choose a port by itself
    private static int FindFreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }
}
