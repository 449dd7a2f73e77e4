/*
 * Gets the player's account from a login provider and keeps it between runs. The constructor
 * checks the settings and reads the stored account, so a player can be logged in without any
 * request. LoginAsync goes through AuthorizeAsync, which opens the browser and waits at a
 * LoopbackRedirect for the answer; ReadUser then turns the claims into an account for the file and
 * the field user. IsLoggedIn and LoadUserAsync answer from that field alone, and Logout clears
 * both.
 */
namespace Marchwyn.Desktop.Services;

using System.Security.Authentication;
using System.Security.Claims;
using System.Text.Json;
using Duende.IdentityModel.OidcClient;
using Marchwyn.Engine.Runtime;
using Marchwyn.Services;

/// <summary>
/// Logs in by OpenID Connect, in the system's browser. The account is kept in the profile's folder until the logout; the
/// tokens are dropped at once. Their signature is not checked, so the result proves nothing to a server.
/// </summary>
internal sealed class OpenIdLoginService : ISocialLoginService
{
    public const string FileName = "login.json";

    /// <summary>The id and the picture's address have to fit into the rooms' player properties.</summary>
    private const int MaxClaimLength = 1000;

    /// <summary>
    /// Limits the requests that the client itself sends, not the player's time in the browser: only
    /// the cancellation ends that wait.
    /// </summary>
    private static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(15);

    private readonly ServiceSettings settings;
    private readonly string file;
    private readonly Action<Uri> openBrowser;
    /// <summary>
    /// Null while nobody is logged in. LoginAsync sets it on a pool thread while other threads may
    /// read it, hence volatile.
    /// </summary>
    private volatile SocialUser? user;

    public OpenIdLoginService(ServiceSettings settings, string profileFolder, Action<Uri> openBrowser)
    {
        (this.settings, this.openBrowser) = (settings, openBrowser);
        file = Path.Combine(profileFolder, FileName);
        IsAvailable = IsSecure(settings.LoginAuthority) && settings.LoginClientId.Length > 0;
        if (IsAvailable)
            AccessFile(ReadAccount);
        else if (settings.LoginAuthority.Length > 0)
            Log.Warning("the login is off: it needs an https address as loginAuthority, and a loginClientId");
    }

    public bool IsAvailable { get; }
    public bool IsLoggedIn => user is not null;

    /// <summary>
    /// A login that fails or is cancelled before the check below changes neither the file nor the
    /// field, so an earlier account stays. If only the writing fails, the player is logged in until
    /// the game ends.
    /// </summary>
    public Task LoginAsync(IReadOnlyList<string> permissions, CancellationToken cancellation) =>
        Task.Run(
            async () =>
            {
                var account = ReadUser(await AuthorizeAsync(permissions, cancellation));
                cancellation.ThrowIfCancellationRequested();
                var stored = new StoredAccount(settings.LoginAuthority, account);
                AccessFile(() => File.WriteAllText(file, JsonSerializer.Serialize(stored, JsonSerializerOptions.Web)));
                user = account;
            },
            cancellation
        );

    public void Logout()
    {
        user = null;
        AccessFile(() => File.Delete(file));
    }

    public Task<SocialUser> LoadUserAsync() =>
        user is { } account
            ? Task.FromResult(account)
            : Task.FromException<SocialUser>(new AuthenticationException("nobody is logged in"));

    /// <summary>The protocol knows no friends.</summary>
    public Task<IReadOnlyList<SocialUser>> LoadFriendsAsync(int limit) =>
        Task.FromResult<IReadOnlyList<SocialUser>>([]);

    /// <summary>
    /// Plain http passes only for a loopback host such as localhost; a relative or malformed
    /// address fails.
    /// </summary>
    private static bool IsSecure(string url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address)
        && address is { Scheme: "https" } or { Scheme: "http", IsLoopback: true };

    private static SocialUser ReadUser(ClaimsPrincipal claims)
    {
        // The id is the one claim that a login can't do without. The others fall back: without
        // given_name, for example, the whole name serves as the first name.
        string id = Find("sub") ?? throw new AuthenticationException("the provider names no account");
        string name = Find("name") ?? Find("preferred_username") ?? "";
        string pictureUrl = Find("picture") is { } url && IsSecure(url) ? url : "";
        return new SocialUser(id, name, Find("given_name") ?? name, pictureUrl);

        // A claim of more than 1000 characters counts as missing. It isn't cut, since a shortened
        // id or address would mean something else.
        string? Find(string type) =>
            claims.FindFirst(type)?.Value is { Length: > 0 and <= MaxClaimLength } value ? value : null;
    }

    /// <summary>
    /// Logs what a locked file, a missing right or damaged JSON throws, so that none of them stops
    /// the start, a login or a logout.
    /// </summary>
    private static void AccessFile(Action access)
    {
        try
        {
            access();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"{FileName} can't be used: {exception.Message}");
        }
    }

    private void ReadAccount()
    {
        if (!File.Exists(file))
            return;
        // The serializer can leave null in members that the file lacks, so each one is checked
        // before the account counts.
        var stored = JsonSerializer.Deserialize<StoredAccount>(File.ReadAllText(file), JsonSerializerOptions.Web);
        // an id means nothing to another provider
        if (
            stored is { User: { Id.Length: > 0, Name: not null, FirstName: not null, PictureUrl: not null } }
            && stored.Authority == settings.LoginAuthority
        )
            user = stored.User;
    }

    private async Task<ClaimsPrincipal> AuthorizeAsync(
        IReadOnlyList<string> permissions,
        CancellationToken cancellation
    )
    {
        // Has to listen before the browser opens, and its port is part of the redirect address.
        // Disposing it frees the port, also after a failure.
        using var redirect = new LoopbackRedirect();
        var options = new OidcClientOptions
        {
            Authority = settings.LoginAuthority,
            ClientId = settings.LoginClientId,
            RedirectUri = redirect.Address,
            Scope = permissions.Contains("public_profile") ? "openid profile" : "openid",
            BackchannelTimeout = RequestTimeout,
        };
        // large providers spread their endpoints over several hosts; each must still use https
        options.Policy.Discovery.ValidateEndpoints = false;
        var client = new OidcClient(options);

        var request = await client.PrepareLoginAsync(cancellationToken: cancellation);
        if (request.IsError || !IsSecure(request.StartUrl))
            throw new AuthenticationException(request.Error ?? "the provider's login page has no https address");
        cancellation.ThrowIfCancellationRequested();
        openBrowser(new Uri(request.StartUrl));
        string response = await redirect.ReceiveAsync(request.State, cancellation);
        // Needs the same request as the login page: its state and code verifier belong to this
        // answer.
        var result = await client.ProcessResponseAsync(response, request, cancellationToken: cancellation);
        return result.IsError ? throw new AuthenticationException(result.Error) : result.User;
    }

    private sealed record StoredAccount(string? Authority, SocialUser? User);
}
