namespace Marchwyn.Tests.Load;

/// <summary>Compares the latency in honest rooms on a quiet server and among strangers who do their worst.</summary>
internal static class StrangerLoadTest
{
    private const int HonestRooms = 10;

    public static async Task<int> RunAsync(LoadSettings settings)
    {
        using var server = new ServerProcess(settings);
        await server.WaitUntilReadyAsync();
        var honest = new LoadThread(Enumerable.Range(0, HonestRooms), settings);
        while (honest.ClientsInRooms < HonestRooms * settings.PlayersPerRoom)
            Thread.Sleep(100);

        double quiet = Measure(honest, settings);
        using var end = new CancellationTokenSource();
        Stranger[] strangers =
        [
            .. Enumerable.Range(0, settings.Strangers).Select(number => new Stranger(number, new PingFlood())),
        ];
        var thread = new Thread(() => Drive(strangers, settings.Port, end.Token));
        thread.Start();
        double disturbed = Measure(honest, settings);
        end.Cancel();
        thread.Join();
        honest.Stop();

        Report.Title($"{HonestRooms} honest rooms and {settings.Strangers} strangers on one server");
        Report.AtMost("99 of 100 messages in the honest rooms", disturbed, 2 * quiet, "0.0 ms");
        Report.AtMost("honest players thrown out", honest.ErrorCount, 0, "0");
        Report.Note(
            $"{quiet:0.0} ms without the strangers, of whom "
                + $"{strangers.Count(stranger => stranger.Error != null)} were thrown out"
        );
        return Report.ExitCode;
    }

    private static double Measure(LoadThread honest, LoadSettings settings)
    {
        // the server compiles the code that it now needs
        Thread.Sleep(5000);
        honest.ResetStatistics();
        Thread.Sleep(TimeSpan.FromSeconds(settings.Seconds));
        return honest.Statistics.LatencyPercentile(0.99);
    }

    private static void Drive(Stranger[] strangers, int port, CancellationToken end)
    {
        Array.ForEach(strangers, stranger => stranger.Connect(port));
        while (!end.IsCancellationRequested)
        {
            Thread.Sleep(5);
            foreach (var stranger in strangers)
            {
                stranger.Receive();
                stranger.Update(LoadStatistics.Now);
                stranger.SendForgery(port);
            }
        }
        Array.ForEach(strangers, stranger => stranger.Stop());
    }
}
