namespace Marchwyn.Tests;

using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

/// <summary>One player's requests to the backend, in the game's form.</summary>
internal sealed class BackendClient(HttpClient http)
{
    private int savedResult;

    public string Password { get; } = RandomNumberGenerator.GetHexString(32);
    public int Id { get; private set; }
    public string FullName { get; private set; } = "";
    public string? Key { get; set; }

    public static HttpClient Connect(int port) => new() { BaseAddress = new Uri($"http://127.0.0.1:{port}") };

    /// <summary>Sends a request such as "PUT score". Like the game's, its body has no content type.</summary>
    public async Task<(int Code, JsonNode Reply)> SendAsync(string request, string form = "")
    {
        string[] words = request.Split(' ');
        using var message = new HttpRequestMessage(new HttpMethod(words[0]), "/marchwyn/api/" + words[1]);
        if (form.Length > 0)
            message.Content = new ByteArrayContent(Encoding.UTF8.GetBytes(form));
        if (Key != null)
            message.Headers.TryAddWithoutValidation("auth-key", Key);
        using var response = await http.SendAsync(message);
        return ((int)response.StatusCode, JsonNode.Parse(await response.Content.ReadAsStringAsync())!);
    }

    /// <summary>The data of a request that must succeed.</summary>
    public async Task<JsonNode> GetAsync(string request, string form = "") =>
        await SendAsync(request, form) is var (code, reply) && code == 200
            ? reply["data"]!
            : throw new InvalidOperationException($"{request}: {code} {reply}");

    /// <param name="stage">Where the player's game has been; only an embedded server believes it.</param>
    public async Task<BackendClient> RegisterAsync(string name, int stage = 0)
    {
        var user = (
            await GetAsync(
                "POST users",
                $"rooms_id=room{Password}&name={Uri.EscapeDataString(name)}&password={Password}&stage={stage}"
            )
        )["user"]!;
        (Id, FullName) = ((int)user["id"]!, (string)user["name"]!);
        Key = $"auth-{Id}-{Password}";
        return this;
    }

    public Task BookAsync(int points, string? booking = null) =>
        GetAsync("PUT score", $"score={points}&booking={booking ?? Guid.NewGuid().ToString()}");

    /// <summary>Names the result that the last reply had as saved.</summary>
    public async Task<JsonNode> FetchLeagueAsync()
    {
        var league = await GetAsync($"GET /league?scoreUpdate=1&saved={savedResult}");
        savedResult = (int?)league["result"]?["finalChunk"]!["id"] ?? 0;
        return league;
    }

    public async Task<int> FetchScoreAsync() =>
        (int)
            (await FetchLeagueAsync())["chunk"]!["scores"]!.AsArray().Single(row => (int)row!["userId"]! == Id)![
                "score"
            ]!;
}
