/*
 * Tests the league seasons through a live server: climbing and stepping down, the rivals that fill
 * a table, results, clock changes, restarts, clusters and crashes. A typical test starts a
 * LiveBackend, registers players, books points, moves the fake clock on by a day with EndSeason
 * and reads the next league reply. There "chunk" is the running table and "result" the outcome of
 * a season that has ended, which is null once it has been delivered. Ids from 1000 on belong to
 * players and smaller ones to rivals, and several tests count on that. The test with the killed
 * server runs the program as a process of its own.
 */
namespace Marchwyn.Tests.Server.Backend;

using System.Diagnostics;
using System.Text.Json.Nodes;
using Marchwyn.Server;
using Microsoft.Data.Sqlite;
using Xunit;

public sealed class LeagueTests
{
    /// <summary>
    /// A theory with this data runs once per database. NewDatabaseOption skips the Postgres run
    /// where PostgreSQL isn't installed, so a run without failures may have tested SQLite alone.
    /// </summary>
    public static TheoryData<DatabaseKind> Databases => [DatabaseKind.Sqlite, DatabaseKind.Postgres];

    /// <summary>
    /// Nine wins lead from stage 1 to stage 10. The tenth season is won at the top, so it must
    /// bring position 1 without an advance.
    /// </summary>
    [Theory, MemberData(nameof(Databases))]
    public async Task A_player_climbs_to_the_top_plays_on_there_and_starts_again_with_prestige(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync();
        var seen = new List<string>();
        for (int season = 0; season < 10; season++)
        {
            await player.BookAsync(2000);
            backend.EndSeason();
            // the first answer is lost
            var lost = await player.GetAsync("GET league");
            // The plain GET above doesn't confirm that the result has arrived, so the same one
            // must come again. After FetchLeagueAsync it counts as delivered, and the next reply
            // has none.
            var league = await player.FetchLeagueAsync();
            var result = league["result"]!;
            Assert.Equal(lost["result"]!.ToJsonString(), result.ToJsonString());
            Assert.Equal(
                (1, season < 9, false),
                ((int)result["position"]!, (bool)result["advances"]!, (bool)result["finalChunk"]!["running"]!)
            );
            Assert.Null((await player.FetchLeagueAsync())["result"]);
            seen.Add($"{league["playerstage"]}:{league["chunk"]!["league"]}:{league["zones"]!["advance"]}");
        }
        // Each entry is the stage, its league and the number of places that advance. Three stages
        // share a first digit, so stage 4 is 2-1 and stage 9 is 3-3. Stage 10 stays in 3-3 with 0
        // places to advance and appears twice, once when it is reached and once when the player
        // wins there.
        Assert.Equal(
            "2:1-2:3 3:1-3:3 4:2-1:3 5:2-2:3 6:2-3:3 7:3-1:3 8:3-2:3 9:3-3:3 10:3-3:0 10:3-3:0",
            string.Join(' ', seen)
        );

        // Prestige puts the player back to stage 1 at once, in a running season, so no result may
        // come with it.
        await player.GetAsync("PUT user", "prestige_level=1");
        var restarted = await player.FetchLeagueAsync();
        Assert.Equal((1, 0), ((int)restarted["playerstage"]!, (int)restarted["zones"]!["stepDown"]!));
        Assert.Null(restarted["result"]);
    }

    /// <summary>
    /// Takes three players through two seasons. All advance to stage 2 in the first; in the second,
    /// one books 900 points, one 10 and one nothing.
    /// </summary>
    [Theory, MemberData(nameof(Databases))]
    public async Task Players_share_a_table_with_growing_bots_and_the_season_is_settled_for_all(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        BackendClient[] players =
        [
            await backend.RegisterAsync(),
            await backend.RegisterAsync(),
            await backend.RegisterAsync(),
        ];
        foreach (var player in players)
            await player.BookAsync(1000);
        backend.EndSeason();

        // points that come after the end go to the next group
        await players[1].BookAsync(900);
        await players[0].BookAsync(10);
        await players[2].FetchLeagueAsync();
        // Holds the scores of an hour ago by id. An id that wasn't there then is compared with 0.
        var before = new Dictionary<int, int>();
        for (int hour = 0; hour < 23; hour++)
        {
            backend.Time.Advance(TimeSpan.FromHours(1));
            var rows = Rows((await players[2].FetchLeagueAsync())["chunk"]!);
            Assert.Equal(10, rows.Count);
            // OrderByDescending is stable, so rows with equal points keep their places, and the
            // comparison fails just when a lower score stands above a higher one.
            Assert.Equal(rows.OrderByDescending(row => row.Score), rows);
            Assert.All(rows, row => Assert.True(row.Score % 10 == 0 && row.Score >= before.GetValueOrDefault(row.Id)));
            before = rows.ToDictionary();
        }
        var latecomer = await backend.RegisterAsync();
        Assert.Equal(1, Rows((await latecomer.FetchLeagueAsync())["chunk"]!).Count(row => row.Id >= 1000));

        // a month away is one season, and results come one a reply, oldest first
        backend.Time.Advance(TimeSpan.FromDays(30));
        Assert.Equal("1-1", (string?)(await players[0].FetchLeagueAsync())["result"]!["finalChunk"]!["league"]);
        var second = await players[0].FetchLeagueAsync();
        // The second result shows the table with the late bookings: 900 at the top, 10 in ninth
        // place and 0 at the end. Ninth of ten is low enough to step down.
        int[] scores = [.. Rows(second["result"]!["finalChunk"]!).Select(row => row.Score)];
        Assert.Equal((10, 900, 10, 0), (scores.Length, scores[0], scores[^2], scores[^1]));
        Assert.Equal((9, true), ((int)second["result"]!["position"]!, (bool)second["result"]!["stepsDown"]!));
        var leagues = await Task.WhenAll(players.Select(player => player.FetchLeagueAsync()));
        // The first player went from 1 to 2 and back to 1, the second climbed twice, and the third
        // keeps stage 2 although he booked nothing. The second player fetches here for the first
        // time, so the stage already counts both seasons while his results are still on their way.
        Assert.Equal([1, 3, 2], leagues.Select(league => (int)league["playerstage"]!));
    }

    [Fact]
    public async Task Rivals_play_nearly_as_often_as_the_players()
    {
        await using var backend = await LiveBackend.StartAsync(DatabaseKind.Sqlite);
        var player = await backend.RegisterAsync();

        // Arguments are evaluated from left to right, so the season with ten matches comes first
        // and the same player then plays the one with a single match. If the rivals score 100
        // points together in the short one, they need at least 300 in the other.
        Assert.InRange(await PlaySeasonAsync(matches: 10), 3 * await PlaySeasonAsync(matches: 1), int.MaxValue);

        async Task<int> PlaySeasonAsync(int matches)
        {
            for (int match = 0; match < matches; match++)
                await player.BookAsync(30);
            // The seed is changed after the bookings, when the group has its row, and before the
            // season ends. With equal seeds the two totals can be compared without luck deciding.
            await GiveRivalsTheSameLuckAsync();
            backend.EndSeason();
            var result = (await player.FetchLeagueAsync())["result"]!;
            return Rows(result["finalChunk"]!).Where(row => row.Id < 1000).Sum(row => row.Score);
        }

        // Writes straight into the SQLite file, so this test can't run with Postgres. StartAsync
        // puts the database option first, and the path is what follows its equals sign. The update
        // has no condition and so reaches the current group without knowing its id.
        async Task GiveRivalsTheSameLuckAsync()
        {
            await using var database = new SqliteConnection($"Data Source={backend.Options[0].Split('=')[1]}");
            await database.OpenAsync(TestContext.Current.CancellationToken);
            await using var command = database.CreateCommand();
            command.CommandText = """UPDATE groups SET "Seed" = 1""";
            await command.ExecuteNonQueryAsync(TestContext.Current.CancellationToken);
        }
    }

    /// <summary>The rivals follow the group, but one neighbour alone doesn't make them play all day.</summary>
    [Theory]
    [InlineData(DatabaseKind.Sqlite, 50, 1, true)]
    [InlineData(DatabaseKind.Sqlite, 20, 70, false)]
    [InlineData(DatabaseKind.Postgres, 50, 1, false)]
    [InlineData(DatabaseKind.Postgres, 20, 70, true)]
    public async Task Who_plays_five_good_matches_stays_whatever_his_neighbour_does(
        DatabaseKind kind,
        int bookings,
        int points,
        bool isNeighbourFirst
    )
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync(stage: 8);
        var neighbour = await backend.RegisterAsync(stage: 8);
        // Both fetch the league before anybody plays, so that they have their seats at the same
        // table from the start.
        await player.FetchLeagueAsync();
        await neighbour.FetchLeagueAsync();
        (BackendClient Player, int Matches, int Points)[] sittings = [(player, 5, 90), (neighbour, bookings, points)];
        // The player makes 5 * 90 = 450 points. His neighbour makes 50 * 1 = 50 with many poor
        // matches or 20 * 70 = 1400 with good ones. Each sitting is followed by half a day, so the
        // season is over after the second one in either order.
        foreach (var sitting in isNeighbourFirst ? sittings.Reverse() : sittings)
        {
            for (int match = 0; match < sitting.Matches; match++)
                await sitting.Player.BookAsync(sitting.Points);
            backend.Time.Advance(TimeSpan.FromHours(12));
        }

        var result = (await player.FetchLeagueAsync())["result"]!;
        // Proves that the two shared a table. Otherwise the neighbour couldn't have had an
        // influence, and the next check would show nothing.
        Assert.Contains((neighbour.Id, bookings * points), Rows(result["finalChunk"]!));
        Assert.False((bool)result["stepsDown"]!, $"he is number {result["position"]}");
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task No_rival_loses_points_whoever_sits_down_plays_or_leaves(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        // Fixed seeds make the random steps repeatable, and the failure message names the seed to
        // look at.
        for (int seed = 4; seed <= 6; seed++)
        {
            var random = new Random(seed);
            // nobody joins the last season's latecomers
            backend.EndSeason();
            var start = backend.Time.GetUtcNow();
            // only champions leave a group; the first one stays and watches
            List<BackendClient> players = [await backend.RegisterAsync(stage: 10)];
            Dictionary<int, int> before = [];
            for (bool isOver = false; !isOver; )
            {
                // one after the other begins to play, so some do late or never
                int hour = (int)(backend.Time.GetUtcNow() - start).TotalHours;
                // The range grows with the hours. With five players it is 1 + 4 * hour / 24 in
                // whole numbers: at hour 0 just the first player, at hour 12 one of the first
                // three, at hour 23 one of the first four.
                var player = players[random.Next(1 + (players.Count - 1) * hour / 24)];
                string step = "somebody played";
                // When the condition of case 0 or 1 isn't met, the step falls to the default and
                // the chosen player books 1 to 11 matches. The first player must not leave,
                // because the table is watched through his replies.
                switch (random.Next(8))
                {
                    case 0 when hour > 0:
                        step = "somebody sat down";
                        players.Add(await backend.RegisterAsync(stage: 10));
                        await players[^1].FetchLeagueAsync();
                        break;
                    case 1 when player != players[0]:
                        step = "somebody left";
                        await player.GetAsync("PUT user", "prestige_level=1");
                        players.Remove(player);
                        break;
                    case 2 or 3:
                        step = "time passed";
                        backend.Time.Advance(TimeSpan.FromMinutes(random.Next(1, 120)));
                        break;
                    default:
                        for (int match = random.Next(1, 12); match > 0; match--)
                            await player.BookAsync(30);
                        break;
                }
                var league = await players[0].FetchLeagueAsync();
                isOver = league["result"] != null;
                // Once the season is over, its final table is taken and not the new one, so the
                // last step is checked too and rivals who begin again aren't mistaken for losers.
                var rivals = Rows(league["result"]?["finalChunk"] ?? league["chunk"]!).Where(row => row.Id < 1000);
                // Goes through the rivals now at the table. One who gave up his seat to a player
                // is simply missing, and one who has just come is compared with 0.
                foreach (var (id, score) in rivals)
                    Assert.False(score < before.GetValueOrDefault(id), $"a rival lost points when {step}, seed {seed}");
                before = rivals.ToDictionary();
            }
        }
    }

    /// <summary>
    /// The player takes the name of one rival after the other. The first table has REX and nine
    /// rivals. When he is called like one of them, his name and the eight other rivals make nine
    /// known names, and the rival who made way brings the tenth, a new one.
    /// </summary>
    [Fact]
    public async Task A_rival_makes_way_for_a_player_of_his_name_and_the_others_keep_theirs()
    {
        await using var backend = await LiveBackend.StartAsync(DatabaseKind.Sqlite);
        var player = await backend.RegisterAsync();
        string[] before = await ListNamesAsync();
        foreach (string name in before.Where(static name => name != "REX"))
        {
            await player.GetAsync("PUT user", $"name={name}");

            string[] names = await ListNamesAsync();

            Assert.Equal(10, names.Distinct().Count());
            Assert.Equal(9, names.Intersect(before).Count());
        }

        // Cuts each username at its first underscore, so that the names themselves are compared.
        async Task<string[]> ListNamesAsync() =>
            [
                .. (await player.FetchLeagueAsync())["chunk"]!["scores"]!
                    .AsArray()
                    .Select(row => ((string)row!["username"]!).Split('_')[0]),
            ];
    }

    /// <summary>
    /// Once the clock goes back seven days, the end of the running season would lie eight days
    /// ahead. It must be one day ahead again, and the 2000 points must still be there.
    /// </summary>
    [Theory, MemberData(nameof(Databases))]
    public async Task A_season_that_began_when_the_clock_was_ahead_begins_again(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync();
        await player.BookAsync(2000);
        // AdjustTime can turn the clock back, which Advance refuses.
        backend.Time.AdjustTime(backend.Time.GetUtcNow().AddDays(-7));

        var group = (await player.FetchLeagueAsync())["chunk"]!;
        Assert.Equal(backend.Time.GetUtcNow().AddDays(1).ToUnixTimeSeconds(), (long)group["endTime"]!);
        Assert.Contains(Rows(group), static row => row.Score == 2000);
        backend.EndSeason();

        Assert.Equal(1, (int)(await player.FetchLeagueAsync())["result"]!["position"]!);
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task A_server_whose_clock_is_behind_for_one_start_ends_no_season(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync();
        await player.BookAsync(1000);
        backend.Time.Advance(TimeSpan.FromHours(2));
        await player.BookAsync(500);
        var today = backend.Time.GetUtcNow();
        var season = (await player.FetchLeagueAsync())["chunk"]!;

        await backend.RestartAsync(today.AddYears(-1));
        var meanwhile = (await player.FetchLeagueAsync())["chunk"]!;
        await player.BookAsync(100);
        // Two of the 24 hours had passed before the restart, so 22 must be left, counted from the
        // wrong date.
        Assert.Equal(today.AddYears(-1).AddHours(22).ToUnixTimeSeconds(), (long)meanwhile["endTime"]!);
        Assert.Equal(Rows(season), Rows(meanwhile));

        await backend.RestartAsync(today.AddHours(1));
        var group = (await player.FetchLeagueAsync())["chunk"]!;
        // With the right clock the same group goes on to its old end, and what was booked
        // meanwhile counts as well: 1000 + 500 + 100 = 1600.
        Assert.Equal(((int)season["id"]!, (long)season["endTime"]!), ((int)group["id"]!, (long)group["endTime"]!));
        Assert.Equal(1600, await player.FetchScoreAsync());
    }

    /// <summary>
    /// The first group is 30 hours old and over by the 24 hours it was made for, but measured by
    /// the new 168 it would seem to have 138 left. The newcomer must get a fresh season of the full
    /// new length.
    /// </summary>
    [Theory, MemberData(nameof(Databases))]
    public async Task Who_comes_back_after_the_seasons_have_become_longer_joins_one_that_runs(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        await (await backend.RegisterAsync()).BookAsync(100);
        backend.Time.Advance(TimeSpan.FromHours(30));

        await backend.RestartAsync(backend.Time.GetUtcNow(), "--leagueHours=168");
        var player = await backend.RegisterAsync();
        await player.BookAsync(2000);

        var group = (await player.FetchLeagueAsync())["chunk"]!;
        Assert.Equal(backend.Time.GetUtcNow().AddHours(168).ToUnixTimeSeconds(), (long)group["endTime"]!);
        Assert.Contains((player.Id, 2000), Rows(group));
    }

    [Fact]
    public async Task A_server_whose_clock_was_ahead_shifts_no_season_of_its_cluster()
    {
        // Declared first and therefore disposed last, Redis outlives the servers that use it.
        using var redis = RedisServer.Start();
        await using var right = await LiveBackend.StartAsync(DatabaseKind.Postgres, $"--redis={redis.Address}");
        await (await right.RegisterAsync()).FetchLeagueAsync();
        // The same options give both servers one database and one Redis, while each has its own
        // clock, here seven days apart.
        await using var wrong = await LiveBackend.StartAsync(right.Options, new(right.Time.GetUtcNow().AddDays(7)));
        var ann = await wrong.RegisterAsync("ANN");
        await ann.BookAsync(2000);
        wrong.Time.AdjustTime(right.Time.GetUtcNow());

        // what began before and after the correction ends a day after it, whichever server is asked
        var ben = await right.RegisterAsync("BEN");
        await ben.BookAsync(2000);
        long end = right.Time.GetUtcNow().AddDays(1).ToUnixTimeSeconds();
        foreach (var player in (BackendClient[])[ben, ann])
        foreach (var server in (LiveBackend[])[right, wrong])
        {
            // With the player's key, a new client speaks for the same player at either server.
            var league = await new BackendClient(server.Http) { Key = player.Key }.FetchLeagueAsync();
            Assert.Null(league["result"]);
            Assert.Equal(end, (long)league["chunk"]!["endTime"]!);
        }

        // Each server has a clock of its own, so both must be moved on.
        right.EndSeason();
        wrong.EndSeason();
        foreach (var player in (BackendClient[])[ann, ben])
        {
            Assert.True((bool)(await player.FetchLeagueAsync())["result"]!["advances"]!);
            Assert.Null((await player.FetchLeagueAsync())["result"]);
        }
    }

    /// <summary>Its clock was ahead when the first season began, so the server counts its own way while it is alone.</summary>
    [Fact]
    public async Task A_server_that_joins_a_cluster_and_leaves_it_again_ends_each_season_once()
    {
        using var redis = RedisServer.Start();
        await using var backend = await LiveBackend.StartAsync(DatabaseKind.Postgres);
        var player = await backend.RegisterAsync();
        await player.BookAsync(1000);
        backend.Time.AdjustTime(backend.Time.GetUtcNow().AddDays(-7).AddHours(1));
        await player.BookAsync(1000);

        // A season that ended twice or not at all would show in the stage, which must be one
        // higher each time. Half a day before the restart and a day after it make 36 hours, enough
        // for one end and too short for two.
        for (int season = 1; season <= 6; season++)
        {
            // now and then in the middle of a season
            backend.Time.Advance(TimeSpan.FromHours(12));
            // RestartAsync doesn't keep its options for later, so the empty list in even seasons
            // takes the server out of the cluster.
            await backend.RestartAsync(backend.Time.GetUtcNow(), season % 2 == 1 ? [$"--redis={redis.Address}"] : []);
            Assert.Null((await player.FetchLeagueAsync())["result"]);
            await player.BookAsync(2000);
            backend.EndSeason();
            var league = await player.FetchLeagueAsync();
            Assert.Equal(season + 1, (int)league["playerstage"]!);
            Assert.True((bool)league["result"]!["advances"]!);
            Assert.Null((await player.FetchLeagueAsync())["result"]);
        }
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task A_running_table_stays_the_same_when_later_ones_get_more_seats(DatabaseKind kind)
    {
        await using var backend = await LiveBackend.StartAsync(kind);
        var player = await backend.RegisterAsync();
        await player.BookAsync(100);
        backend.Time.Advance(TimeSpan.FromHours(20));
        var before = (await player.FetchLeagueAsync())["chunk"]!;

        await backend.RestartAsync(backend.Time.GetUtcNow(), "--leagueSeats=40");

        // The clock has stood still since the first reply, so a difference could come from nothing
        // but the restart with more seats.
        Assert.Equal(before.ToJsonString(), (await player.FetchLeagueAsync())["chunk"]!.ToJsonString());
    }

    [Theory, MemberData(nameof(Databases))]
    public async Task Two_servers_that_race_count_each_booking_and_send_each_result_until_it_is_saved(DatabaseKind kind)
    {
        await using var first = await LiveBackend.StartAsync(kind);
        var players = await Task.WhenAll(Enumerable.Range(0, 24).Select(_ => first.RegisterAsync()));
        // The second server gets the database and also the clock object of the first, so one
        // EndSeason counts for both.
        await using var second = await LiveBackend.StartAsync(first.Options, first.Time);
        BackendClient[] both =
        [
            .. players.SelectMany(player =>
                new[]
                {
                    player,
                    new(second.Http) { Key = player.Key },
                }
            ),
        ];

        // Each player sends the booking "once" through both servers at the same time. It must give
        // him 50 points and not 100.
        await Task.WhenAll(both.Select(player => player.BookAsync(50, "once")));
        Assert.All(
            await Task.WhenAll(players.Select(player => player.FetchScoreAsync())),
            score => Assert.Equal(50, score)
        );

        first.EndSeason();
        var leagues = await Task.WhenAll(both.Select(player => player.FetchLeagueAsync()));
        // Both requests of a player must bring the result, whichever server answers first. The
        // round after that must bring none.
        Assert.All(leagues, league => Assert.NotNull(league["result"]));
        Assert.All(leagues, league => Assert.Equal(10, Rows(league["chunk"]!).Count));
        leagues = await Task.WhenAll(both.Select(player => player.FetchLeagueAsync()));
        Assert.All(leagues, league => Assert.Null(league["result"]));
    }

    /// <summary>
    /// Runs the server as a separate process, because Kill has to end it in the middle of its work
    /// without an orderly stop.
    /// </summary>
    [Theory, MemberData(nameof(Databases))]
    public async Task A_killed_server_loses_no_answered_booking_and_counts_none_twice(DatabaseKind kind)
    {
        int port = Ports.Free();
        string[] command =
        [
            typeof(ServerProgram).Assembly.Location,
            "--embedded",
            $"--port={port}",
            LiveBackend.NewDatabaseOption(kind),
        ];
        using var http = BackendClient.Connect(port);
        BackendClient[] players = [.. Enumerable.Range(0, 8).Select(_ => new BackendClient(http))];
        // Counts each player's answered bookings across all lives of the server, and so gives the
        // number of his next one.
        int[] answered = new int[players.Length];

        // as the game does, a player repeats his booking until it is answered
        async Task BookUntilKilledAsync(int index)
        {
            // The count rises after an answer only. If "number7" gets none, the loop ends with 7,
            // and the next life sends "number7" again, which must not count twice if it had been
            // saved.
            for (; await TryAsync(() => players[index].BookAsync(1, $"number{answered[index]}")); answered[index]++) { }
        }
        for (int life = 0; life < 3; life++)
        {
            using var server = Process.Start("dotnet", command);
            try
            {
                for (int i = 0; i < players.Length; i++)
                {
                    // A server that is still starting refuses connections, so the player tries
                    // again. The assertion ends the loop if the process has died.
                    while (!await TryAsync(() => players[i].RegisterAsync("REX")))
                    {
                        Assert.False(server.HasExited);
                        await Task.Delay(50, TestContext.Current.CancellationToken);
                    }
                    // One point more than answered is allowed: the last booking may have been
                    // saved just before the kill cut off its answer.
                    Assert.InRange(await players[i].FetchScoreAsync(), answered[i], answered[i] + 1);
                }
                int goal = answered.Sum() + 60;
                var bookings = Task.WhenAll(Enumerable.Range(0, players.Length).Select(BookUntilKilledAsync));
                // Waits for 60 more answers in total, so that the kill hits a server under load.
                // If all players have stopped early, waiting would never end.
                while (answered.Sum() < goal && !bookings.IsCompleted)
                    await Task.Delay(5, TestContext.Current.CancellationToken);
                server.Kill();
                await bookings;
            }
            finally
            {
                // Has no effect after the kill above, but ends the process when an assertion has
                // failed. The wait lets go of port and database before the next life.
                server.Kill();
                await server.WaitForExitAsync(TestContext.Current.CancellationToken);
            }
        }
    }

    /// <summary>
    /// Keeps the order of the reply, which the checks of ranking and last places need.
    /// </summary>
    private static List<(int Id, int Score)> Rows(JsonNode chunk) =>
        [.. chunk["scores"]!.AsArray().Select(row => ((int)row!["userId"]!, (int)row["score"]!))];

    /// <summary>
    /// Turns a failed connection into false, so that callers can repeat or stop. Other exceptions,
    /// failed assertions among them, pass through and fail the test.
    /// </summary>
    private static async Task<bool> TryAsync(Func<Task> request)
    {
        try
        {
            await request();
            return true;
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or System.Net.Sockets.SocketException)
        {
            return false;
        }
    }
}
