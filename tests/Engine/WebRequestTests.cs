namespace Marchwyn.Tests.Engine;

using System.Net;
using System.Text;
using Marchwyn.Engine.Data;
using Xunit;
using WebRequest = Marchwyn.Engine.Data.WebRequest;

public sealed class WebRequestTests : IDisposable
{
    private readonly HttpListener server = new();
    private readonly string address;

    public WebRequestTests()
    {
        address = $"http://127.0.0.1:{Ports.Free()}/";
        server.Prefixes.Add(address);
        server.Start();
    }

    public void Dispose() => server.Close();

    [Theory]
    [InlineData("GET", "", null)]
    [InlineData("POST", "name=%C3%85sa%20%26%20co&score=5", "application/x-www-form-urlencoded")]
    [InlineData("PUT", "name=%C3%85sa%20%26%20co&score=5", null)]
    [InlineData("PUT", "name=%C3%85sa%20%26%20co&score=5", "text/plain")]
    [InlineData("DELETE", "", null)]
    public async Task A_request_arrives_as_sent_and_brings_back_code_headers_and_bytes(
        string method,
        string body,
        string? type
    )
    {
        var form = new WebForm().Add("name", "Åsa & co").Add("score", 5);
        var request = method switch
        {
            "POST" => WebRequest.Post(address + "users?dev=1", form),
            "PUT" => WebRequest.Put(address + "users?dev=1", form.ToBytes()),
            "DELETE" => WebRequest.Delete(address + "users?dev=1"),
            _ => WebRequest.Get(address + "users?dev=1"),
        };
        if (type is not null)
            request.SetHeader("Content-Type", type);
        request.SetHeader("auth-key", "auth-5-X").Send();

        var arrived = await server.GetContextAsync();
        Assert.False(request.IsDone);
        Assert.Equal((method, "/users?dev=1"), (arrived.Request.HttpMethod, arrived.Request.RawUrl));
        Assert.Equal(("auth-5-X", type), (arrived.Request.Headers["auth-key"], arrived.Request.ContentType));
        Assert.Equal(
            body,
            await new StreamReader(arrived.Request.InputStream).ReadToEndAsync(TestContext.Current.CancellationToken)
        );
        arrived.Response.StatusCode = 404;
        arrived.Response.Close(Encoding.UTF8.GetBytes("größer"), willBlock: true);

        await Finish(request);
        Assert.Equal((404, null, "größer"), (request.StatusCode, request.Error, request.Text));
        Assert.EndsWith("GMT", request.GetHeader("date"));
        Assert.Null(request.GetHeader("x-missing"));
    }

    [Theory]
    [InlineData("file:///etc/hostname")]
    [InlineData("no address")]
    [InlineData("http://127.0.0.1:1/")] // nobody listens there
    [InlineData("too long")]
    [InlineData("too late")]
    public async Task Without_a_whole_answer_the_code_is_0_and_an_error_says_why(string target)
    {
        var request = WebRequest.Get(target.StartsWith("too", StringComparison.Ordinal) ? address : target);
        request.MaxResponseBytes = 1000;
        request.TimeoutSeconds = target == "too late" ? 0.05f : 20;
        request.Send();
        if (target == "too long")
            (await server.GetContextAsync()).Response.Close(new byte[1001], willBlock: false);

        await Finish(request);
        Assert.Equal((0, 0), (request.StatusCode, request.Bytes.Length));
        Assert.NotNull(request.Error);
    }

    private static async Task Finish(WebRequest request)
    {
        while (!request.IsDone)
            await Task.Delay(1, TestContext.Current.CancellationToken);
    }
}
