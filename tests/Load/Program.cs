using System.Diagnostics;
using Marchwyn.Tests.Load;

// dotnet run -c Release --project tests/Load -- --rooms 1000 --players 8 --seconds 60
var settings = LoadSettings.Read(args);
using var server = new ServerProcess(settings);
await ServerAnswersAsync();

// thousands of clients in one program are slow themselves: only a thread with few of them can tell how long the server takes
var rooms = Enumerable.Range(0, settings.Rooms).ToLookup(room => room % settings.WatchedRoom == 0);
var watch = new LoadThread(rooms[true], settings);
List<LoadThread> threads =
[
    watch,
    .. rooms[false].GroupBy(room => room % settings.Threads).Select(some => new LoadThread(some, settings)),
];
var entering = Stopwatch.StartNew();
while (threads.Sum(thread => thread.InRoom) < settings.Players && entering.Elapsed.TotalSeconds < 60)
    Thread.Sleep(100);
Console.WriteLine(
    $"{threads.Sum(thread => thread.InRoom)} of {settings.Players} players in {settings.Rooms} rooms after {entering.Elapsed.TotalSeconds:0.0} s"
);

// the runtime needs a moment to compile what is used most
Thread.Sleep(5000);
threads.ForEach(thread => thread.StartCounting());
server.Cores();
var playing = Stopwatch.StartNew();
for (int report = 10; playing.Elapsed.TotalSeconds < settings.Seconds; report += 10)
{
    Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, Math.Min(report, settings.Seconds) - playing.Elapsed.TotalSeconds)));
    var (sum, heard, trouble) = (
        Total(),
        watch.Tally,
        threads.Select(thread => thread.Trouble).FirstOrDefault(trouble => trouble != null)
    );
    Console.WriteLine(
        $"{playing.Elapsed.TotalSeconds, 4:0} s: {(sum.HeardCalls + sum.HeardStreams) / playing.Elapsed.TotalSeconds:0} messages/s, "
            + $"half within {heard.Delay(0.5):0.0} ms, 99 % within {heard.Delay(0.99):0.0} ms, 99.9 % within {heard.Delay(0.999):0.0} ms; "
            + $"server {server.Megabytes} MB, {server.Cores():0.0} cores{(trouble is null ? "" : $"; {trouble}")}"
    );
}

var total = Total();
int others = settings.PlayersPerRoom - 1;
Console.WriteLine(
    $"calls heard {100.0 * total.HeardCalls / (total.Calls * others):0.00} %, streams heard {100.0 * total.HeardStreams / (total.Streams * others):0.00} %"
);
threads.ForEach(thread => thread.Stop());
return watch.Tally.Delay(0.99) <= 50 ? 0 : 1;

Tally Total()
{
    var sum = new Tally();
    threads.ForEach(thread => sum.Add(thread.Tally));
    return sum;
}

async Task ServerAnswersAsync()
{
    using var http = new HttpClient();
    for (int tries = 0; !server.HasFallen && tries < 200; tries++)
    {
        try
        {
            await http.GetStringAsync($"http://127.0.0.1:{settings.Port}/");
            return;
        }
        catch (HttpRequestException)
        {
            await Task.Delay(100);
        }
    }

    throw new InvalidOperationException("the server doesn't answer");
}
