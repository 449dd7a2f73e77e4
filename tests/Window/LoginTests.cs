/*
 * Takes OpenIdLoginService through logins against a stub provider. In place of opening a browser,
 * the callback given by Create stores the query of the login address in loginPage. ReturnAsync
 * waits for that and calls the game's redirect address, after which the service gets tokens and
 * user from Answer. Services made in one test share a folder, so a second one acts as the next run
 * of the game.
 */
namespace Marchwyn.Tests.Window;

using System.Buffers.Text;
using System.Collections.Specialized;
using System.Net;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Web;
using Marchwyn.Desktop.Services;
using Marchwyn.Services;
using Marchwyn.Tests.Game;
using Xunit;

/// <summary>The login against a provider on loopback, with an HTTP client as the browser.</summary>
public sealed class LoginTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("profile").FullName;
    private readonly HttpClient browser = new();
    private readonly TaskCompletionSource<NameValueCollection> loginPage = new();
    private readonly StubHttpServer provider;

    /// <summary>
    /// Answer is an instance method, which a field initialiser can't refer to, so the provider is
    /// made here.
    /// </summary>
    public LoginTests() => provider = new StubHttpServer(Answer);

    private string Authority => $"http://127.0.0.1:{provider.Port}";
    private static CancellationToken Cancellation => TestContext.Current.CancellationToken;

    public void Dispose()
    {
        provider.Dispose();
        browser.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task The_account_is_kept_without_its_tokens_until_the_logout()
    {
        // Not awaited yet: the login ends only after the browser has come back, which the next
        // lines do.
        var login = Create(Authority).LoginAsync(["public_profile"], Cancellation);
        // A wrong state gets a 404 and must not end the login, since the right one is still
        // accepted afterwards.
        Assert.Equal(HttpStatusCode.NotFound, await ReturnAsync("code=forged", state: "guessed"));
        Assert.Equal(HttpStatusCode.OK, await ReturnAsync("code=good"));
        await login;

        var nextRun = Create(Authority);
        // The last value is empty although the provider names a picture, because that has a file:
        // address.
        Assert.Equal(new SocialUser("4711", "Björn Berg", "Björn", ""), await nextRun.LoadUserAsync());
        // Both the access token and the end of the identity token contain this word, so one search
        // covers the two. Single also demands that exactly one file is kept.
        Assert.DoesNotContain("secret", File.ReadAllText(Assert.Single(Directory.GetFiles(folder))));
        // An account kept from one provider doesn't count as a login with another.
        Assert.False(Create("https://other.example").IsLoggedIn);
        nextRun.Logout();
        Assert.False(nextRun.IsLoggedIn || Create(Authority).IsLoggedIn);
    }

    /// <summary>
    /// The first case is refused on the way back to the game, the second only when the code is
    /// exchanged at /token, which answers it with 400.
    /// </summary>
    [Theory]
    [InlineData("error=access_denied")]
    [InlineData("code=unknown")]
    public async Task A_refusal_logs_nobody_in(string answer)
    {
        var service = Create(Authority);
        var login = service.LoginAsync([], Cancellation);
        await ReturnAsync(answer);

        await Assert.ThrowsAsync<AuthenticationException>(() => login);
        Assert.False(service.IsLoggedIn);
    }

    [Fact]
    public async Task A_cancelled_login_stops_listening()
    {
        using var cancellation = new CancellationTokenSource();
        var login = Create(Authority).LoginAsync([], cancellation.Token);
        // Cancelling has to wait until the login page is asked for, or the login might be stopped
        // before it has begun to listen.
        await loginPage.Task.WaitAsync(Patience.Limit, Cancellation);
        await cancellation.CancelAsync();

        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => login);
        // loginPage is already complete, so this goes straight to the redirect address, where the
        // connection must now fail.
        await Assert.ThrowsAsync<HttpRequestException>(() => ReturnAsync("code=good"));
    }

    [Fact]
    public async Task A_browser_that_hangs_up_before_it_has_its_page_still_logs_in()
    {
        using var redirect = new LoopbackRedirect();
        var query = redirect.ReceiveAsync("mine", Cancellation);
        // Lingering for zero seconds makes closing reset the connection, so the page can't be
        // delivered any more.
        using (var browser = new TcpClient { LingerState = new LingerOption(true, 0) })
        {
            await browser.ConnectAsync(IPAddress.Loopback, new Uri(redirect.Address).Port, Cancellation);
            browser.Client.Send("GET /?state=mine HTTP/1.1\r\nHost: 127.0.0.1\r\n\r\n"u8);
        }

        Assert.Equal("?state=mine", await query);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("http://login.example", false)]
    [InlineData("file:///login", false)]
    [InlineData("https://login.example", true)]
    public void Only_an_encrypted_provider_counts_and_a_damaged_account_is_none(string authority, bool isAvailable)
    {
        // The JSON breaks off after the colon. It is written before the service is created, so
        // that the service finds it.
        File.WriteAllText(Path.Combine(folder, OpenIdLoginService.FileName), "{\"user\":");

        var service = Create(authority);

        Assert.Equal((isAvailable, false), (service.IsAvailable, service.IsLoggedIn));
    }

    private static string Encode(object value) => Base64Url.EncodeToString(JsonSerializer.SerializeToUtf8Bytes(value));

    /// <summary>
    /// SetResult throws on a second call, so a test can open the login page just once, however many
    /// services it creates.
    /// </summary>
    private OpenIdLoginService Create(string authority) =>
        new(
            new ServiceSettings { LoginAuthority = authority, LoginClientId = "game" },
            folder,
            address => loginPage.SetResult(HttpUtility.ParseQueryString(address.Query))
        );

    /// <summary>Follows the provider's redirect back to the game.</summary>
    private async Task<HttpStatusCode> ReturnAsync(string answer, string? state = null)
    {
        var request = await loginPage.Task.WaitAsync(Patience.Limit, Cancellation);
        // Without a state of its own the caller gets the one that the game sent, as from an honest
        // provider.
        string url = $"{request["redirect_uri"]}?{answer}&state={state ?? request["state"]}";
        using var response = await browser.GetAsync(url, Cancellation);
        return response.StatusCode;
    }

    private byte[] Answer(HttpListenerContext context)
    {
        context.Response.ContentType = "application/json";
        // IssueTokens returns object, which makes that the type of the whole switch; the
        // serializer then goes by the value's runtime type. Paths not listed get the provider's
        // description of itself.
        return JsonSerializer.SerializeToUtf8Bytes(
            context.Request.Url?.AbsolutePath switch
            {
                "/token" => IssueTokens(context),
                "/user" => new
                {
                    sub = "4711",
                    name = "Björn Berg",
                    given_name = "Björn",
                    picture = "file:///etc/passwd",
                },
                "/keys" => new { keys = Array.Empty<object>() },
                _ => new
                {
                    issuer = Authority,
                    authorization_endpoint = Authority + "/authorize",
                    token_endpoint = Authority + "/token",
                    userinfo_endpoint = Authority + "/user",
                    jwks_uri = Authority + "/keys",
                },
            }
        );
    }

    private object IssueTokens(HttpListenerContext context)
    {
        var form = HttpUtility.ParseQueryString(new StreamReader(context.Request.InputStream).ReadToEnd());
        // The game sent the hash of its verifier with the login page and now shows the verifier
        // itself, so hashing it again must give the same challenge. Reading Result doesn't block,
        // as the code reaches the game only after loginPage is complete.
        string challenge = Base64Url.EncodeToString(
            SHA256.HashData(Encoding.ASCII.GetBytes(form["code_verifier"] ?? ""))
        );
        if (form["code"] != "good" || challenge != loginPage.Task.Result["code_challenge"])
        {
            context.Response.StatusCode = (int)HttpStatusCode.BadRequest;
            return new { error = "invalid_grant" };
        }
        // Header, claims and signature are joined by dots; the last part is just the word that the
        // test looks for in the kept account.
        string identity =
            $"{Encode(new { alg = "RS256" })}.{Encode(new { iss = Authority, aud = "game", sub = "4711" })}.secret";
        return new
        {
            access_token = "secret",
            token_type = "Bearer",
            id_token = identity,
        };
    }
}
