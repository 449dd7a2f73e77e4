namespace Marchwyn.Tests.Load;

using System.Diagnostics;

/// <summary>Fills a server with simulated players and prints latency, memory and CPU use every ten seconds.</summary>
internal static class LoadTest
{
    private static readonly TimeSpan ReportInterval = TimeSpan.FromSeconds(10);

    /// <summary>Returns the exit code.</summary>
    public static async Task<int> RunAsync(LoadSettings settings)
    {
        using var server = new ServerProcess(settings);
        await server.WaitUntilReadyAsync();

        // a thread with thousands of clients is slow itself, so latency is measured on a thread with few of them
        var rooms = Enumerable.Range(0, settings.Rooms).ToLookup(room => room % settings.MeasuredRoomInterval == 0);
        var measuring = new LoadThread(rooms[true], settings);
        List<LoadThread> threads =
        [
            measuring,
            .. rooms[false].GroupBy(room => room % settings.Threads).Select(group => new LoadThread(group, settings)),
        ];
        WaitForPlayers(threads, settings);

        // warm-up for the JIT compiler
        Thread.Sleep(5000);
        threads.ForEach(thread => thread.ResetStatistics());
        server.SampleCores();
        var megabytes = Play(threads, server, settings);
        var total = Total(threads);
        threads.ForEach(thread => thread.Stop());

        int others = settings.PlayersPerRoom - 1;
        Report.Title(
            $"{settings.Rooms} rooms of {settings.PlayersPerRoom} players on one server, {settings.Seconds} s"
        );
        Report.AtMost("99 of 100 messages", measuring.Statistics.LatencyPercentile(0.99), 50, "0.0 ms");
        Report.AtLeast("calls received", (double)total.ReceivedCalls / (total.SentCalls * others), 0.999, "0.0 %");
        Report.AtMost(
            "memory gained in the last quarter",
            (double)megabytes[^1] / megabytes[megabytes.Count * 3 / 4] - 1,
            0.05,
            "0.0 %"
        );
        return Report.ExitCode;
    }

    private static void WaitForPlayers(List<LoadThread> threads, LoadSettings settings)
    {
        var entering = Stopwatch.StartNew();
        while (threads.Sum(thread => thread.ClientsInRooms) < settings.Players && entering.Elapsed.TotalSeconds < 60)
            Thread.Sleep(100);
        Report.Note(
            $"{threads.Sum(thread => thread.ClientsInRooms)} of {settings.Players} players in {settings.Rooms} rooms "
                + $"after {entering.Elapsed.TotalSeconds:0.0} s"
        );
    }

    /// <summary>Returns the server's memory every ten seconds.</summary>
    private static List<long> Play(List<LoadThread> threads, ServerProcess server, LoadSettings settings)
    {
        var megabytes = new List<long>();
        var playing = Stopwatch.StartNew();
        while (playing.Elapsed.TotalSeconds < settings.Seconds)
        {
            Thread.Sleep(ReportInterval);
            megabytes.Add(server.Megabytes);
            var (sum, latency) = (Total(threads), threads[0].Statistics);
            string? error = threads.Select(thread => thread.Error).FirstOrDefault(error => error != null);
            Report.Note(
                $"{playing.Elapsed.TotalSeconds, 4:0} s: "
                    + $"{(sum.ReceivedCalls + sum.ReceivedStreams) / playing.Elapsed.TotalSeconds:0} messages/s, "
                    + $"half within {latency.LatencyPercentile(0.5):0.0} ms, "
                    + $"99 % within {latency.LatencyPercentile(0.99):0.0} ms, "
                    + $"99.9 % within {latency.LatencyPercentile(0.999):0.0} ms; "
                    + $"server {megabytes[^1]} MB, {server.SampleCores():0.0} cores"
                    + (error is null ? "" : $"; {error}")
            );
        }
        return megabytes;
    }

    private static LoadStatistics Total(List<LoadThread> threads)
    {
        var sum = new LoadStatistics();
        threads.ForEach(thread => sum.Add(thread.Statistics));
        return sum;
    }
}
