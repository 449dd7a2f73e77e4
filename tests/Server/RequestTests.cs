/*
 * Tests the HTTP side of the server: its answers, whom it refuses, how much it keeps for slow or
 * broken clients, and how it reads the tuning file. A test starts a server through TestServers,
 * LiveServer or ServerProcess, or only builds one with ServerProgram.Build, and then talks to it
 * over HttpClient or bare sockets. Effects that come with a delay are polled with Until, in places
 * through IsAnswered, which takes the status of the root address as the sign that the server
 * works. ServerProcess is used where the log of a whole process is examined.
 */
namespace Marchwyn.Tests.Server;

using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;
using Xunit;
using static LiveServer;

public sealed class RequestTests
{
    [Fact]
    public async Task A_game_gets_tuning_values_and_the_time()
    {
        int port = Ports.Free();
        await using var server = TestServers.Build(["--embedded", $"--port={port}"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        using var http = new HttpClient { BaseAddress = new Uri($"http://127.0.0.1:{port}") };
        var start = DateTimeOffset.UtcNow;

        using var tuning = await http.GetAsync("/marchwyn/cp/balancing.json", TestContext.Current.CancellationToken);
        using var nothing = await http.GetAsync("/nothing", TestContext.Current.CancellationToken);

        using var values = JsonDocument.Parse(
            await tuning.Content.ReadAsStringAsync(TestContext.Current.CancellationToken)
        );
        Assert.Equal(10, values.RootElement.GetProperty("SwarmRadius").GetArrayLength());
        // The Date header has whole seconds, so a start at 5.9 s may be answered with 5 s; the
        // lower bound allows for that.
        foreach (var answer in new[] { tuning, nothing })
            Assert.InRange(answer.Headers.Date!.Value, start.AddSeconds(-1), DateTimeOffset.UtcNow);
    }

    /// <summary>A clock that is read only once a second is behind at its beginning, and by hours after a sleep.</summary>
    [Fact]
    public async Task The_time_is_that_of_the_answer()
    {
        int port = Ports.Free();
        await using var server = TestServers.Build(["--embedded", $"--port={port}"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        using var http = new HttpClient();
        for (int i = 0; i < 4; i++)
        {
            // Waits until just after a full second: at 250 ms it waits 751 ms, to 1 ms past. There
            // a clock that is still at the previous second would show.
            await Task.Delay(1001 - DateTimeOffset.UtcNow.Millisecond, TestContext.Current.CancellationToken);
            var second = DateTimeOffset.FromUnixTimeSeconds(DateTimeOffset.UtcNow.ToUnixTimeSeconds());

            using var answer = await http.GetAsync($"http://127.0.0.1:{port}/", TestContext.Current.CancellationToken);

            Assert.True(answer.Headers.Date >= second, $"{answer.Headers.Date} was told after {second}");
        }
    }

    [Theory]
    [InlineData("", 200, "ok")]
    [InlineData("no database", 503, "the database does not answer")]
    public async Task The_root_tells_whether_the_server_works(string database, int code, string status)
    {
        string path = Path.GetTempFileName();
        // An empty file is a valid new SQLite database, while the text makes the file unreadable
        // as one and so leads to the 503.
        await File.WriteAllTextAsync(path, database, TestContext.Current.CancellationToken);
        await using var server = new LiveServer { Options = [$"--database={path}", "--limits:players=1"] };
        await server.InitializeAsync();
        using var player = server.Connect();
        player.Client.CreateRoom("Room", new RoomOptions());
        Until(() => player.Client.IsInRoom, player);
        // With a limit of one player the second is turned away, which gives the refused line its
        // number. The pattern accepts 1 to 9 there, not one exact count.
        using var surplus = new TestPlayer(new RoomsSettings { Port = server.Port });
        surplus.Client.Connect();
        Until(() => surplus.Client.State == ClientState.Disconnected, player, surplus);
        using var http = new HttpClient();

        using var answer = await http.GetAsync(
            $"http://127.0.0.1:{server.Port}/",
            TestContext.Current.CancellationToken
        );

        Assert.Equal(code, (int)answer.StatusCode);
        Assert.Matches(
            $"^Marchwyn\nstatus: {status}\nplayers: 1\nrooms: 1\nrefused: [1-9]\n$",
            await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken)
        );
        File.Delete(path);
    }

    [Fact]
    public async Task A_server_that_can_save_nothing_does_not_work()
    {
        string path = Path.GetTempFileName();
        await using var server = new LiveServer { Options = [$"--database={path}"] };
        await server.InitializeAsync();
        // The server must work first, or the failure awaited at the end could have another cause.
        Until(() => IsAnswered(server.Port));
        await using var database = new SqliteConnection($"Data Source={path}");
        await database.OpenAsync(TestContext.Current.CancellationToken);
        await using var command = database.CreateCommand();

        // as on a full disk
        command.CommandText =
            "CREATE TRIGGER refuse BEFORE INSERT ON entries BEGIN SELECT RAISE(FAIL, 'database or disk is full'); END";
        // From now on each insert into entries fails while reads still succeed, so a check that
        // only reads would not notice.
        await command.ExecuteNonQueryAsync(TestContext.Current.CancellationToken);

        Until(() => !IsAnswered(server.Port));
    }

    [Theory]
    [InlineData("Origin", "http://example.org", 400)]
    [InlineData("Origin", "null", 400)]
    [InlineData("Sec-Fetch-Dest", "image", 400)]
    [InlineData("Sec-Fetch-Dest", "document", 200)] // its address was typed in
    [InlineData("Host", "example.org:27100", 400)]
    [InlineData("Host", "localhost:27100", 200)]
    [InlineData("Host", "[::1]:27100", 200)]
    public async Task A_web_page_can_not_use_the_server_of_a_game(string header, string value, int code)
    {
        int port = Ports.Free();
        await using var server = TestServers.Build(["--embedded", $"--port={port}"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        using var http = new HttpClient();
        // The Host header can be replaced while the connection still goes to 127.0.0.1. The
        // accepted Host cases name port 27100 although the server listens on a random one, so the
        // name counts and not the port.
        using var request = new HttpRequestMessage(HttpMethod.Head, $"http://127.0.0.1:{port}/");
        request.Headers.Add(header, value);

        using var answer = await http.SendAsync(request, TestContext.Current.CancellationToken);

        Assert.Equal(code, (int)answer.StatusCode);
    }

    [Fact]
    public async Task Held_connections_stay_below_the_limit_and_leave_room_for_others()
    {
        int port = Ports.Free();
        await using var server = TestServers.Build([$"--port={port}", "--address=127.0.0.1", "--limits:players=50"]);
        await server.StartAsync(TestContext.Current.CancellationToken);
        // Connect gives null for a connection that failed at once, and OfType drops it. The others
        // may still be closed later, so the test polls until 150 are open.
        var held = Enumerable.Range(0, 200).Select(_ => Connect(port)).OfType<TcpClient>().ToList();

        // a closed connection becomes readable
        Until(() => held.Count(client => !client.Client.Poll(0, SelectMode.SelectRead)) == 150);
        held.ForEach(client => client.Dispose());
        Until(() => IsAnswered(port));
    }

    [Fact]
    public async Task Little_is_kept_of_the_requests_of_somebody_who_reads_no_answers()
    {
        int port = Ports.Free();
        await using var server = TestServers.Build([$"--port={port}", "--address=127.0.0.1"]);
        await server.StartAsync(Token);
        using var stranger = new Socket(SocketType.Stream, ProtocolType.Tcp);
        // Small buffers keep the client's own system from swallowing much, so that the count of
        // sent bytes tells roughly what the server's side took.
        stranger.SendBufferSize = stranger.ReceiveBufferSize = 4 * 1024;
        // When nobody takes the bytes, Send blocks, and this timeout turns that into the
        // SocketException that ends Ask.
        stranger.SendTimeout = 2_000;
        await stranger.ConnectAsync("127.0.0.1", port, Token);
        byte[] request = Encoding.ASCII.GetBytes(
            $"GET {TuningFile.UrlPath} HTTP/1.1\r\nHost: a\r\nFiller: {new string('a', 10_000)}\r\n\r\n"
        );

        int sent = 0;
        Assert.Throws<SocketException>(Ask);

        // A request is a little over 10,000 bytes, so at most 24 whole ones may be accepted. The
        // Send that times out is not counted.
        Assert.InRange(sent, 0, 250_000);

        void Ask()
        {
            while (true)
                sent += stranger.Send(request);
        }
    }

    [Fact]
    public async Task Requests_that_are_malformed_or_whose_sender_has_hung_up_leave_nothing_in_the_log()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "there are no signals");
        using var server = new ServerProcess("--address=127.0.0.1", TestServers.NewDatabaseOption());
        // Two requests are complete, one without a key and one with it; the third promises 9 bytes
        // and brings 6, the fourth announces a huge chunk and sends none of it.
        string[] requests =
        [
            "GET /marchwyn/api/league HTTP/1.1\r\nHost: a\r\n\r\n",
            "GET /marchwyn/api/league HTTP/1.1\r\nHost: a\r\nauth-key: auth-1000-a\r\n\r\n",
            "POST /marchwyn/api/users HTTP/1.1\r\nHost: a\r\nContent-Length: 9\r\n\r\nname=A",
            "POST /marchwyn/api/users HTTP/1.1\r\nHost: a\r\nTransfer-Encoding: chunked\r\n\r\nFFFFFFFFFFFFFFFFF\r\n",
        ];
        // Each goes out 50 times, 200 in all, because the hang-up can meet the server at a
        // different step each time.
        foreach (string request in requests.SelectMany(request => Enumerable.Repeat(request, 50)))
        {
            using var sender = new TcpClient("127.0.0.1", server.Port);
            await sender.Client.SendAsync(Encoding.ASCII.GetBytes(request), Token);
            // Ends only the sending half, so the client can still see the server answer or close.
            sender.Client.Shutdown(SocketShutdown.Send);
            // a closed connection becomes readable
            Until(() => sender.Client.Poll(0, SelectMode.SelectRead));
        }

        server.Terminate();

        var (log, _) = await server.WaitForEndAsync(Patience.Limit);
        Assert.DoesNotContain("Exception", log);
        Assert.DoesNotContain("backend:", log);
    }

    [Theory]
    [InlineData("{\n  \"MaxZoom\": many\n}", ":2: ")]
    [InlineData("[ 1 ]", ":1: expected an object")]
    [InlineData("{ \"MaxZoom\": 1, \"MaxZoom\": 2 }", "MaxZoom")]
    [InlineData("{\n\n  \"GoldAtStart\": \"0,8\" }", ":3: GoldAtStart is \"0,8\", expected a whole number")]
    [InlineData("{ \"MaxPlayersPerRoomCount\": 300 }", "is 300, expected a whole number from 0 to 255")]
    [InlineData("{ \"SplitTime\": [\n1, 1] }", ":1: SplitTime is too short, expected 10 values")]
    [InlineData("{ \"SplitTime\": [\n1, true] }", ":2: SplitTime[1] is true, expected a number")]
    [InlineData("{ \"GoldToTimeCurve\": \"0:0,12 5:1\" }", "expected points such as \"0:1 10:5.5\"")]
    [InlineData(
        "{ \"BotDifficulties\": [{\n\"Strength\": \"Hrad\" }] }",
        ":2: BotDifficulties[0].Strength is \"Hrad\""
    )]
    [InlineData("{ \"MaxZoom\": 1,\n\"MaxZom\": 2 }", ":2: MaxZom is unknown")]
    public void A_slip_in_the_tuning_file_stops_the_start_with_its_place(string json, string expected)
    {
        string path = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.json");
        File.WriteAllText(path, json);

        var fault = Assert.Throws<ServerStartupException>(() => ServerProgram.Build([$"--tuning={path}"]));

        File.Delete(path);
        Assert.StartsWith(path, fault.Message, StringComparison.Ordinal);
        Assert.Contains(expected, fault.Message, StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_games_own_server_takes_what_the_game_has_read()
    {
        string path = Path.GetTempFileName();
        // Encoding.UTF8 puts a byte order mark first, and the text has a comment, an unknown name
        // and a trailing comma. An embedded server must accept them all, though an unknown name
        // stops the start of one that is not embedded.
        await File.WriteAllTextAsync(
            path,
            """
            {
              // not in the schema yet
              "NewValue": 1, "LeaguePointsForMatchWin": 2,
            }
            """,
            Encoding.UTF8,
            TestContext.Current.CancellationToken
        );

        await using var server = ServerProgram.Build(["--embedded", $"--tuning={path}"]);

        // The file is gone before the value is asked for, so Build must have read it. The 0 below
        // is the fallback and would show a missing value.
        File.Delete(path);
        var tuning = server.Services.GetRequiredService<TuningFile>();
        Assert.Equal(2, tuning.GetNumber("LeaguePointsForMatchWin", 0));
    }

    private static CancellationToken Token => TestContext.Current.CancellationToken;

    /// <summary>Null when the server ends the connection at once; it may also do so a moment later.</summary>
    private static TcpClient? Connect(int port)
    {
        try
        {
            return new TcpClient("127.0.0.1", port);
        }
        catch (SocketException)
        {
            return null;
        }
    }

    /// <summary>
    /// Gives false for an error status such as 503 as well as for a failed connection. It is
    /// synchronous because Until calls it in a condition, and a new HttpClient each time avoids
    /// reusing an old connection.
    /// </summary>
    private static bool IsAnswered(int port)
    {
        try
        {
            using var http = new HttpClient();
            using var request = new HttpRequestMessage(HttpMethod.Get, $"http://127.0.0.1:{port}/");
            return http.Send(request).IsSuccessStatusCode;
        }
        catch (HttpRequestException)
        {
            return false;
        }
    }
}
