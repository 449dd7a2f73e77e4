/*
 * Measures how fast the server answers while players arrive at a fixed rate. RunAsync starts a
 * server, registers all players, plays a first group to warm up and then times the second. Each
 * visit books a score and fetches it back, adding two times to a shared bag, which PlayAsync
 * returns sorted for the percentiles. The two groups must not overlap, because a visit expects the
 * player's score to be exactly its own.
 */
namespace Marchwyn.Tests.Load;

using System.Collections.Concurrent;
using System.Diagnostics;

/// <summary>Many players book their first score and fetch their league, evenly spread over the given time.</summary>
internal static class LeagueLoadTest
{
    private const double MaxMilliseconds = 100;
    private const int WarmUpPlayers = 2000;

    public static async Task<int> RunAsync(LoadSettings settings)
    {
        using var server = new ServerProcess(settings);
        using var http = BackendClient.Connect(settings.Port);
        await server.WaitUntilReadyAsync();

        BackendClient[] players =
        [
            .. Enumerable.Range(0, WarmUpPlayers + settings.LeaguePlayers).Select(_ => new BackendClient(http)),
        ];
        await Parallel.ForEachAsync(players, async (player, _) => await player.RegisterAsync("REX"));

        // a server that has so many players has been running for a while: its code is compiled
        await PlayAsync(players[..WarmUpPlayers], TimeSpan.FromSeconds(8));
        // The result is dropped: this call begins the span that the second one reports on, so
        // registration and warm-up stay out of it.
        server.SampleCores();
        long start = Stopwatch.GetTimestamp();
        double[] times = await PlayAsync(players[WarmUpPlayers..], TimeSpan.FromSeconds(settings.Seconds));
        // With 1000 players there are 2000 times, and index 1980 leaves 19 slower ones above it.
        // At least one league player is needed, or the index falls outside the empty array.
        double percentile99 = times[times.Length * 99 / 100];
        Report.Title(
            $"{settings.LeaguePlayers} players book a score and fetch their league within {settings.Seconds} s, "
                + (settings.UsesPostgres ? "PostgreSQL" : "SQLite")
        );
        Report.AtMost("99 of 100 requests", percentile99, MaxMilliseconds, "0.0 ms");
        Report.Note(
            $"{times.Length} requests in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s: half within "
                + $"{times[times.Length / 2]:0.0} ms, the slowest {times[^1]:0} ms; "
                + $"the server used {server.SampleCores():0.0} cores and {server.Megabytes} MB"
        );
        return Report.ExitCode;
    }

    /// <summary>The sorted answer times. Players come on schedule, however slow the answers are.</summary>
    private static async Task<double[]> PlayAsync(BackendClient[] players, TimeSpan duration)
    {
        var times = new ConcurrentBag<double>();
        var visits = new List<Task>();
        long start = Stopwatch.GetTimestamp();
        foreach (var player in players)
        {
            // Visit n is due at n / players.Length of the duration: of 1000 players in 10 s,
            // number 500 starts after 5 s. The count is of visits started, not finished, and a
            // loop that is behind starts the next ones without sleeping.
            while (Stopwatch.GetElapsedTime(start) < duration * visits.Count / players.Length)
                Thread.Sleep(1);
            visits.Add(Task.Run(() => VisitAsync(player, times)));
        }
        // Rethrows the failure of a visit, so a wrong score ends the whole test instead of just
        // losing two times.
        await Task.WhenAll(visits);
        return [.. times.Order()];
    }

    private static async Task VisitAsync(BackendClient player, ConcurrentBag<double> times)
    {
        long start = Stopwatch.GetTimestamp();
        await player.BookAsync(70);
        // One timestamp ends the booking and begins the fetch, so the two requests are timed
        // apart.
        long booked = Stopwatch.GetTimestamp();
        if (await player.FetchScoreAsync() != 70)
            throw new InvalidOperationException("a score was not booked once");
        times.Add(Stopwatch.GetElapsedTime(start, booked).TotalMilliseconds);
        times.Add(Stopwatch.GetElapsedTime(booked).TotalMilliseconds);
    }
}
