namespace Marchwyn.Server.Backend;

using System.Security.Cryptography;
using System.Text;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Backend.Api;
using Marchwyn.Server.Backend.Data;
using Marchwyn.Server.Backend.Leagues;
using Microsoft.EntityFrameworkCore;

/// <summary>Registers, recognises, updates and finds players.</summary>
internal sealed class Accounts(
    BackendDatabase database,
    ServerSettings settings,
    [FromKeyedServices(BackendSetup.Clock)] TimeProvider time
)
{
    private const int PasswordLength = 32;
    private const int MaxRoomsIdLength = 64;
    private const int MaxSocialIdLength = 1000; // as in the game
    private const int MaxEmailLength = 254;
    private const int MaxLevel = 100_000;
    private const int MaxPortrait = 255;
    private const int MaxFound = 20;

    /// <summary>The player whose key this is: "auth-ID-PASSWORD".</summary>
    public static async Task<Account> AuthenticateAsync(BackendContext db, string key)
    {
        if (key.Length == 0)
            throw new RefusalException("this request needs a key", StatusCodes.Status401Unauthorized);
        return
            key.Split('-') is ["auth", var digits, var password]
            && RequestForm.ParseId(digits) is { } id
            && await db.Queries.PlayerById(db, id) is { } player
            && CryptographicOperations.FixedTimeEquals(player.PasswordDigest, Digest(password))
            ? player
            : throw new RefusalException("the key is wrong", StatusCodes.Status403Forbidden);
    }

    public static async Task<Account?> FindByFullNameAsync(BackendContext db, string fullName) =>
        PlayerNames.FindId(fullName) is { } id
        && await db.Queries.PlayerById(db, id) is { } player
        && PlayerNames.WithId(player.Name, id).Equals(fullName, StringComparison.OrdinalIgnoreCase)
            ? player
            : null;

    public static async Task<object> SearchAsync(BackendContext db, string text)
    {
        // the game writes names in capitals
        string name = NameLetters.Clean(text);
        string capitals = name.ToUpperInvariant();
        var players = db.Players.Where(player => player.Name == name || player.Name == capitals);
        if (PlayerNames.FindId(text) is { } id)
            players = players.Where(player => player.Id == id);
        var found = await players.OrderBy(player => player.Id).Take(MaxFound).ToListAsync();
        return new { users = found.Select(player => player.ToUser()) };
    }

    /// <summary>A known password gets its old account, so a registration whose answer was lost can be repeated.</summary>
    public async Task<object> RegisterAsync(BackendContext db, RequestForm form)
    {
        string password = form.GetText("password", PasswordLength);
        if (password.Length != PasswordLength || !password.All(char.IsAsciiHexDigit))
            throw new RefusalException($"password: expected {PasswordLength} hexadecimal digits");
        byte[] digest = Digest(password);
        string name = NameLetters.Clean(form.Find("name") ?? "");

        var player = await db.Players.AsTracking().FirstOrDefaultAsync(known => known.PasswordDigest == digest);
        player ??= db.Add(CreateAccount(digest, form)).Entity;
        player.Name = name.Length > 0 ? name : PlayerNames.Fallback;
        SetRoomsId(player, form);
        if (form.FindText("social_id", MaxSocialIdLength) is { Length: > 0 } socialId)
            player.SocialId = socialId;
        await database.WriteAsync(db, () => db.SaveChangesAsync());
        return new { user = player.ToUser() };
    }

    /// <summary>Keeps the fields that came. A higher prestige takes a champion back to the first league.</summary>
    public async Task<object> UpdateAsync(BackendContext db, Account player, RequestForm form)
    {
        int oldPrestige = player.Prestige;
        db.Attach(player);
        if (form.Find("name") is { } name)
            player.Name = NameLetters.Clean(name) is { Length: > 0 } clean
                ? clean
                : throw new RefusalException("the name is empty");
        SetRoomsId(player, form);
        player.SocialId = form.FindText("social_id", MaxSocialIdLength) ?? player.SocialId;
        player.Level = (int?)form.FindNumber("level", 1, MaxLevel) ?? player.Level;
        player.Prestige = (int?)form.FindNumber("prestige_level", 0, MaxLevel) ?? player.Prestige;
        player.Portrait = (int?)form.FindNumber("portrait", 0, MaxPortrait) ?? player.Portrait;
        player.Email = form.FindText("email", MaxEmailLength) ?? player.Email;

        await database.WriteAsync(
            db,
            async () =>
            {
                if (player.Stage == LeagueRules.ChampionStage && player.Prestige > oldPrestige)
                    await LeagueService.RestartChampionAsync(db, player);
                await db.SaveChangesAsync();
            }
        );
        return new { user = player.ToUser() };
    }

    /// <summary>
    /// On a player's own machine a new account goes on where his game has been: he may have brought his profile from
    /// another machine, or lost the database. A hosted server takes nobody's word for it.
    /// </summary>
    private Account CreateAccount(byte[] digest, RequestForm form)
    {
        var player = new Account { PasswordDigest = digest };
        if (!settings.Embedded)
            return player;
        player.Stage = Math.Max((int?)form.FindNumber("stage", 0, LeagueRules.ChampionStage) ?? 0, player.Stage);
        // known from the start, because a higher one would take a champion back to the first league
        player.Prestige = (int?)form.FindNumber("prestige_level", 0, MaxLevel) ?? player.Prestige;
        return player;
    }

    private void SetRoomsId(Account player, RequestForm form)
    {
        if (form.FindText("rooms_id", MaxRoomsIdLength) is { Length: > 0 } id && id != player.RoomsId)
            (player.RoomsId, player.RoomsIdTime) = (id, time.GetUtcNow().ToUnixTimeMilliseconds());
    }

    private static byte[] Digest(string password) => SHA256.HashData(Encoding.UTF8.GetBytes(password));
}
