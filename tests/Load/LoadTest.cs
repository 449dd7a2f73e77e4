namespace Marchwyn.Tests.Load;

using System.Diagnostics;

/// <summary>Fills a server with simulated players and prints latency, memory and CPU use every ten seconds.</summary>
internal static class LoadTest
{
    /// <summary>Returns the exit code: 0 when 99 of 100 messages arrived within 50 ms.</summary>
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
        var entering = Stopwatch.StartNew();
        while (threads.Sum(thread => thread.ClientsInRooms) < settings.Players && entering.Elapsed.TotalSeconds < 60)
            Thread.Sleep(100);
        Console.WriteLine(
            $"{threads.Sum(thread => thread.ClientsInRooms)} of {settings.Players} players in {settings.Rooms} rooms "
                + $"after {entering.Elapsed.TotalSeconds:0.0} s"
        );

        // warm-up for the JIT compiler
        Thread.Sleep(5000);
        threads.ForEach(thread => thread.ResetStatistics());
        server.SampleCores();
        var playing = Stopwatch.StartNew();
        for (int report = 10; playing.Elapsed.TotalSeconds < settings.Seconds; report += 10)
        {
            Thread.Sleep(
                TimeSpan.FromSeconds(Math.Max(0, Math.Min(report, settings.Seconds) - playing.Elapsed.TotalSeconds))
            );
            var (sum, latency, error) = (
                Total(threads),
                measuring.Statistics,
                threads.Select(thread => thread.Error).FirstOrDefault(error => error != null)
            );
            Console.WriteLine(
                $"{playing.Elapsed.TotalSeconds, 4:0} s: "
                    + $"{(sum.ReceivedCalls + sum.ReceivedStreams) / playing.Elapsed.TotalSeconds:0} messages/s, "
                    + $"half within {latency.LatencyPercentile(0.5):0.0} ms, "
                    + $"99 % within {latency.LatencyPercentile(0.99):0.0} ms, "
                    + $"99.9 % within {latency.LatencyPercentile(0.999):0.0} ms; "
                    + $"server {server.Megabytes} MB, {server.SampleCores():0.0} cores"
                    + (error is null ? "" : $"; {error}")
            );
        }

        var total = Total(threads);
        int others = settings.PlayersPerRoom - 1;
        Console.WriteLine(
            $"calls received {100.0 * total.ReceivedCalls / (total.SentCalls * others):0.00} %, "
                + $"streams received {100.0 * total.ReceivedStreams / (total.SentStreams * others):0.00} %"
        );
        threads.ForEach(thread => thread.Stop());
        return measuring.Statistics.LatencyPercentile(0.99) <= 50 ? 0 : 1;
    }

    private static LoadStatistics Total(List<LoadThread> threads)
    {
        var sum = new LoadStatistics();
        threads.ForEach(thread => sum.Add(thread.Statistics));
        return sum;
    }
}
