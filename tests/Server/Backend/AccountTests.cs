namespace Marchwyn.Tests.Server.Backend;

using System.Net;
using Marchwyn.Server;
using Microsoft.Data.Sqlite;
using Xunit;

public sealed class AccountTests
{
    public static TheoryData<DatabaseKind> Databases => LeagueTests.Databases;

    [Theory, MemberData(nameof(Databases))]
    public async Task Names_are_cleaned_a_known_password_gets_its_account_and_others_find_it(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync(" \u2800\u200B\\_7");
        Assert.Equal("MARCHHERO_1000", player.FullName);

        await player.RegisterAsync("BJÖRN THE\0 VERY/LONG ONE_12");
        Assert.Equal("BJÖRNTHEVERY/LON_1000", player.FullName);
        var updated = await player.GetAsync(
            "PUT user",
            "email=a%40b.example&password=0&level=7&social_id=björn%2F7&portrait=5"
        );
        Assert.DoesNotContain("b.example", updated.ToJsonString());
        var rivals = (await player.FetchLeagueAsync())["chunk"]!["scores"]!.AsArray();
        Assert.Equal("björn/7 5", string.Concat(rivals.Select(row => $"{row!["socialId"]} {row["portrait"]}")).Trim());

        var other = await backend.RegisterAsync("BJÖRNTHEVERY/LON");
        foreach (var (name, count) in new[] { ("björnthevery/lon", 2), (player.FullName, 1), ("NOBODY", 0) })
            Assert.Equal(
                count,
                (await other.GetAsync("GET /users?name=" + Uri.EscapeDataString(name)))["users"]!.AsArray().Count
            );
        await other.GetAsync($"POST users/{Uri.EscapeDataString(player.FullName)}/friendships");
        Assert.Equal("0", await StatesAsync(player));

        var odd = await backend.RegisterAsync("%41%2F?#");
        await other.GetAsync($"POST users/{Uri.EscapeDataString(odd.FullName)}/friendships");
        Assert.Equal("0", await StatesAsync(odd));
    }

    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 1)]
    public async Task Only_on_his_own_machine_a_players_word_decides_in_which_league_he_begins(bool isOwn, int stage)
    {
        await using var backend = await LiveBackend.StartAsync(DatabaseKind.Sqlite, $"--embedded={isOwn}");
        var champion = new BackendClient(backend.Http);
        string form = $"password={champion.Password}&stage=10&prestige_level=2";
        champion.Key = $"auth-{(await champion.GetAsync("POST users", form))["user"]!["id"]}-{champion.Password}";

        await champion.GetAsync("PUT user", "prestige_level=2");

        Assert.Equal(stage, (int)(await champion.FetchLeagueAsync())["playerstage"]!);
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task Friends_ask_accept_and_part(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind, "--limits:friendships=2");
        var (rex, ada, bo, cy) = (
            await backend.RegisterAsync(),
            await backend.RegisterAsync(),
            await backend.RegisterAsync(),
            await backend.RegisterAsync()
        );

        // an older account claims ada's id in the rooms
        backend.Time.Advance(TimeSpan.FromSeconds(1));
        await rex.GetAsync("PUT user", $"rooms_id=room{ada.Password}");
        await bo.GetAsync($"POST users/room{ada.Password}/friendships");
        Assert.Equal(("", "0"), (await StatesAsync(rex), await StatesAsync(ada)));
        await bo.GetAsync("DELETE friendships/1");

        await rex.GetAsync($"POST users/{ada.FullName}/friendships");
        await rex.GetAsync($"POST users/{ada.FullName}/friendships");
        await bo.GetAsync($"POST users/{rex.FullName}/friendships");
        Assert.Equal(("-1 0", "0"), (await StatesAsync(rex), await StatesAsync(ada)));

        await ada.GetAsync("PUT friendships/2?state=1", "state=1");
        await rex.GetAsync($"POST users/{bo.FullName}/friendships");
        Assert.Equal("1 1", await StatesAsync(rex));
        Assert.Equal(400, (await rex.SendAsync($"POST users/{cy.FullName}/friendships")).Code);
        await ada.GetAsync("DELETE friendships/2");
        Assert.Equal(("1", ""), (await StatesAsync(rex), await StatesAsync(ada)));
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task Strangers_questions_keep_nobody_from_asking_or_being_asked(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind, "--limits:friendships=2");
        var (rex, friend) = (await backend.RegisterAsync(), await backend.RegisterAsync("ADA"));
        for (int i = 0; i < 4; i++)
            await (await backend.RegisterAsync($"STRANGER{i}")).GetAsync($"POST users/{rex.FullName}/friendships");

        await friend.GetAsync($"POST users/{rex.FullName}/friendships");
        await rex.GetAsync($"POST users/{(await backend.RegisterAsync()).FullName}/friendships");

        Assert.Equal("0 0 -1", await StatesAsync(rex));
        Assert.Equal("-1", await StatesAsync(friend));
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task Only_the_host_makes_gifts_and_each_is_sent_until_it_is_saved(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync();
        await player.GetAsync("POST transactions", "currency=gold&value=500&type=custom");
        Assert.Equal(0, await ServerProgram.RunAsync(["gift", player.FullName, "gems", "7", .. backend.Options]));
        Assert.Equal(0, await ServerProgram.RunAsync(["gift", player.FullName, "gold", "5", .. backend.Options]));
        var stranger = await backend.RegisterAsync();
        await stranger.GetAsync("GET offer/list?saved=1,2");
        async Task<string> ListAsync(string query) =>
            (await player.GetAsync($"GET offer/list{query}"))["transactions"]!.ToJsonString();

        const string first = """{"transactionId":"1","amount":7,"type":"custom","currency":"gems"}""";
        const string second = """{"transactionId":"2","amount":5,"type":"custom","currency":"gold"}""";
        Assert.Equal($"[{first},{second}]", await ListAsync(""));
        Assert.Equal($"[{first},{second}]", await ListAsync("?saved=x,-1,,9"));
        Assert.Equal($"[{second}]", await ListAsync("?saved=1"));
        Assert.Equal($"[{second}]", await ListAsync(""));
        Assert.Equal("[]", await ListAsync("?saved=1,2"));
    }

    [Fact]
    public async Task A_gift_for_a_mistyped_database_is_refused_and_makes_none()
    {
        string option = TestServers.NewDatabaseOption();

        Assert.Equal(1, await ServerProgram.RunAsync(["gift", "REX_1000", "gold", "5", option]));

        Assert.False(File.Exists(option.Split('=')[1]));
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task A_competition_takes_entries_that_reach_its_target_while_it_runs(DatabaseKind kind)
    {
        string tuning = Path.GetTempFileName();
        File.WriteAllText(
            tuning,
            """
            { "CompetitionType": "LiveMissionsWon", "CompetitionTarget": 5,
              "CompetitionStartUnixTimestamp": 1800000000, "CompetitionEndUnixTimestamp": 1800003600 }
            """
        );
        await using var backend = await LiveBackend.StartAsync(kind, $"--tuning={tuning}");
        File.Delete(tuning);
        var player = await backend.RegisterAsync();
        async Task<int> EnterAsync(int value) =>
            (await player.SendAsync("POST competitions", $"type=%23kills&value={value}&minutes=3")).Code;

        Assert.Equal((400, 200, 200), (await EnterAsync(4), await EnterAsync(5), await EnterAsync(9)));
        backend.EndSeason();
        Assert.Equal(400, await EnterAsync(9));
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task Bad_requests_get_their_codes_and_change_nothing(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var (rex, ada, bo) = (
            await backend.RegisterAsync(),
            await backend.RegisterAsync(),
            await backend.RegisterAsync()
        );
        await rex.GetAsync($"POST users/{ada.FullName}/friendships");
        await rex.BookAsync(10);
        async Task<string> StateAsync() =>
            $"{await rex.FetchLeagueAsync()} {await StatesAsync(rex)} {await rex.GetAsync("GET users?name=REX")}";
        string before = await StateAsync();
        (string? Key, string Request, string Form, int Code)[] cases =
        [
            (null, "PUT score", "score=1&booking=a", 401),
            ($"auth-{rex.Id}-{ada.Password}", "PUT score", "score=1&booking=a", 403),
            ($"auth-99999999999-{rex.Password}", "GET league", "", 403),
            ("nonsense", "GET offer/list", "", 403),
            (rex.Key, "PUT score", "score=0&booking=a", 400),
            (rex.Key, "PUT score", "score=100001&booking=a", 400),
            (rex.Key, "PUT score", "score=1e3&booking=a", 400),
            (rex.Key, "PUT score", "score=1&score=2&booking=a", 400),
            (rex.Key, "PUT score", "score=1", 400),
            (rex.Key, "PUT score", "score=1&booking=%00", 400),
            (rex.Key, "PUT score", "score=1&booking=a&pad=" + new string('x', 200_000), 400),
            (rex.Key, "PUT score", "score=1&booking=a" + new string('&', 60), 400),
            (rex.Key, "PUT user", "name=_", 400),
            (rex.Key, "PUT user", "name=NEW&level=-1", 400),
            (null, "POST users", "name=REX&password=short", 400),
            (null, "POST users", "%%%&&&===", 400),
            (rex.Key, $"GET users/{ada.Id}/friendships", "", 400),
            (rex.Key, $"PUT users/{ada.Id}/device", "", 400),
            (rex.Key, $"POST users/{rex.FullName}/friendships", "", 400),
            (rex.Key, "POST users/'%20OR%201=1--/friendships", "", 400),
            (rex.Key, "PUT friendships/1?state=1", "state=1", 400),
            (bo.Key, "PUT friendships/1?state=1", "state=1", 400),
            (bo.Key, "DELETE friendships/1", "", 400),
            (rex.Key, "DELETE friendships/x", "", 400),
            (rex.Key, "POST competitions", "type=a&value=9&minutes=1", 400),
            (rex.Key, "DELETE user", "", 400),
            (null, "GET nothing/here", "", 400),
        ];

        foreach (var (key, request, form, code) in cases)
        {
            var answer = await new BackendClient(backend.Http) { Key = key }.SendAsync(request, form);
            Assert.Equal((request, code, "message"), (request, answer.Code, answer.Reply.AsObject().Single().Key));
        }
        Assert.Equal(before, await StateAsync());
    }

    [Theory]
    [InlineData("203.0.113.7", "203.0.113.7")]
    [InlineData("2001:db8:0:1::1", "2001:db8:0:2::1")] // one home's networks
    public async Task An_address_has_only_so_many_registrations_and_requests(string first, string second)
    {
        await using var backend = await LiveBackend.StartAsync(
            DatabaseKind.Sqlite,
            "--limits:registrationsPerHour=1",
            "--limits:requestsPerMinute=3"
        );
        backend.Http.DefaultRequestHeaders.Add("X-Forwarded-For", first);
        var player = await backend.RegisterAsync();
        backend.Http.DefaultRequestHeaders.Remove("X-Forwarded-For");
        backend.Http.DefaultRequestHeaders.Add("X-Forwarded-For", second);

        Assert.Equal(429, (await player.SendAsync("POST users", $"password={player.Password}")).Code);
        var codes = await Task.WhenAll(Enumerable.Range(0, 6).Select(_ => player.SendAsync("GET config")));
        Assert.Equal([200, 429], codes.Select(answer => answer.Code).Distinct().Order());
        using var tuning = await backend.Http.GetAsync(TuningFile.UrlPath, TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.TooManyRequests, tuning.StatusCode);
    }

    [Fact]
    public async Task Those_who_ask_from_one_address_let_others_go_first()
    {
        const int Requests = 500;
        await using var backend = await LiveBackend.StartAsync(
            DatabaseKind.Sqlite,
            $"--limits:registrationsPerHour={Requests}"
        );
        var player = await backend.RegisterAsync();
        await player.BookAsync(1);
        using var school = new HttpClient { BaseAddress = backend.Http.BaseAddress };
        school.DefaultRequestHeaders.Add("X-Forwarded-For", "203.0.113.7");

        Task[] pupils = [.. Enumerable.Range(0, Requests).Select(_ => new BackendClient(school).RegisterAsync("REX"))];
        while (pupils.Count(pupil => pupil.IsCompleted) < 10)
            await Task.Delay(1, TestContext.Current.CancellationToken);
        await player.BookAsync(1);

        Assert.InRange(pupils.Count(pupil => pupil.IsCompleted), 10, Requests - 100);
        await Task.WhenAll(pupils);
    }

    [Fact]
    public async Task Who_has_hung_up_is_not_served_when_his_turn_comes()
    {
        const int Requests = 100;
        await using var backend = await LiveBackend.StartAsync(
            DatabaseKind.Sqlite,
            "--limits:loopback=true",
            $"--limits:registrationsPerHour={Requests + 2}"
        );
        var token = TestContext.Current.CancellationToken;
        var first = await backend.RegisterAsync();
        await using var database = new SqliteConnection($"Data Source={backend.Options[0].Split('=')[1]}");
        await database.OpenAsync(token);
        var busy = database.BeginTransaction(); // nobody else can write
        for (int i = 0; i < Requests; i++)
            _ = backend.RegisterAsync();
        await Task.Delay(1000, token);

        backend.Http.CancelPendingRequests();
        await Task.Delay(1000, token);
        await busy.DisposeAsync();

        // ids count those who were served
        Assert.InRange((await backend.RegisterAsync()).Id - first.Id, 1, Requests / 2);
    }

    [Theory]
    [InlineData(0, false)] // not a database at all
    [InlineData(4096, false)] // the first page is whole
    [InlineData(0, true)]
    [InlineData(4096, true)]
    public async Task A_hosted_server_leaves_a_damaged_file_alone_and_an_embedded_one_begins_anew(
        int damagedFrom,
        bool isEmbedded
    )
    {
        string option = TestServers.NewDatabaseOption();
        string file = option.Split('=')[1];
        BackendClient player;
        await using (var backend = await LiveBackend.StartAsync([option], new()))
            player = await backend.RegisterAsync();
        byte[] damaged = File.ReadAllBytes(file);
        Array.Fill(damaged, (byte)'x', damagedFrom, damaged.Length - damagedFrom);
        File.WriteAllBytes(file, damaged);
        var token = TestContext.Current.CancellationToken;

        for (int start = 0; start < 2; start++)
        {
            await using var backend = await LiveBackend.StartAsync([option, $"--embedded={isEmbedded}"], new());
            var client = new BackendClient(backend.Http);
            int[] codes =
            [
                .. (
                    await Task.WhenAll(
                        Enumerable
                            .Range(0, 8)
                            .Select(_ => client.SendAsync("POST users", $"password={client.Password}"))
                    )
                ).Select(answer => answer.Code),
            ];
            Assert.All(codes, code => Assert.Equal(isEmbedded ? 200 : 503, code));
            Assert.NotEmpty(await backend.Http.GetStringAsync(TuningFile.UrlPath, token));
        }
        Assert.Equal(damaged, File.ReadAllBytes(isEmbedded ? file + ".damaged" : file));
        Assert.False(File.Exists(file + (isEmbedded ? ".damaged2" : ".damaged")));
    }

    private static async Task<string> StatesAsync(BackendClient player) =>
        string.Join(
            ' ',
            (await player.GetAsync($"GET users/{player.Id}/friendships"))["friendships"]!
                .AsArray()
                .Select(row => row!["state"])
        );

    [Fact]
    public async Task Servers_that_start_together_share_a_new_database()
    {
        string database = LiveBackend.NewDatabaseOption(DatabaseKind.Postgres);
        var servers = await Task.WhenAll(
            Enumerable.Range(0, 4).Select(_ => LiveBackend.StartAsync([database], new(DateTimeOffset.UtcNow)))
        );

        var players = await Task.WhenAll(servers.Select(static server => server.RegisterAsync()));

        Assert.Equal(servers.Length, players.Select(static player => player.Id).Distinct().Count());
        foreach (var server in servers)
            await server.DisposeAsync();
    }
}
