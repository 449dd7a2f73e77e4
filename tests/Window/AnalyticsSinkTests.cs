/*
 * Tests how analytics events are kept in a file and uploaded, using a temporary folder per test
 * and a local stub server. Play acts as one run of the game: it opens a sink on the shared folder,
 * records events, uploads and disposes. Calling it repeatedly shows what one run leaves for the
 * next. The last test works on AnalyticsFile directly, without a sink.
 */
namespace Marchwyn.Tests.Window;

using System.Collections.Concurrent;
using Marchwyn.Desktop.Services;
using Marchwyn.Engine.Data;
using Marchwyn.Services;
using Marchwyn.Tests.Game;
using Xunit;

public sealed class AnalyticsSinkTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("analytics").FullName;

    private string FilePath => Path.Combine(folder, "analytics.jsonl");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("")]
    [InlineData("file:///etc/passwd")]
    public void Without_a_web_address_events_only_become_lines(string url)
    {
        // A half-written line without a line break. Skip(1) below drops just this one, so the test
        // fails if the first new event is appended to it.
        File.WriteAllText(FilePath, """{"event":"half""");

        Play(url, "battleStart", "battleEnd");

        var records = File.ReadLines(FilePath).Skip(1).Select(JSONObject.Parse).ToList();
        Assert.Equal(["battleStart", "battleEnd"], records.Select(static record => record?.GetText("event")));
        Assert.Equal("""{"playerName":"Astrid","userLevel":3}""", $"{records[0]?["parameters"]}");
        Assert.Equal([FilePath], Directory.GetFiles(folder));
    }

    [Fact]
    public void Lines_wait_for_a_service_that_fails_and_then_go_out_once_without_the_name()
    {
        ConcurrentQueue<string> received = [];
        int status = 503;
        using var server = new StubHttpServer(context =>
        {
            // Each line ends with a line break, so the last piece of the split is empty and is cut
            // off.
            string[] lines = new StreamReader(context.Request.InputStream).ReadToEnd().Split('\n')[..^1];
            context.Response.StatusCode = status;
            // A refused upload leaves no trace in the queue, so what is received shows what the
            // service accepted. The handler reads the captured status anew for each request.
            foreach (var record in status == 200 ? lines.Select(JSONObject.Parse) : [])
                received.Enqueue(
                    $"{context.Request.Headers["Authorization"]} {record?["event"]} {record?["parameters"]}"
                );
            return [];
        });
        string url = $"http://127.0.0.1:{server.Port}/collect";

        // Nothing listens on a free port, so this upload fails to connect, whereas the next one
        // gets a 503.
        Play($"http://127.0.0.1:{Ports.Free()}/", "down");
        Play(url, "refused");
        status = 200;
        Play(url, "accepted");
        Play(url, "later");

        string[] names = ["down", "refused", "accepted", "later"];
        // Equality in order proves that the two failed runs' lines are sent later, once each, and
        // that playerName is gone from the parameters.
        Assert.Equal(names.Select(static name => $$"""Bearer key "{{name}}" {"userLevel":3}"""), received);
    }

    [Fact]
    public void A_service_that_never_answers_holds_up_the_exit_only_for_a_moment()
    {
        using var server = new StubHttpServer(static _ => null);
        var settings = new ServiceSettings { AnalyticsUrl = $"http://127.0.0.1:{server.Port}/" };
        var sink = new FileAnalyticsSink(new AnalyticsFile(folder), settings);
        sink.Record("battleStart", new JSONObject());
        sink.Upload();
        // The request has to reach the server first, or Dispose would not meet an upload under
        // way.
        SpinWait.SpinUntil(() => !server.RequestedPaths.IsEmpty);

        sink.Dispose();

        // An upload without an answer must not count as sent.
        Assert.Single(new AnalyticsFile(folder).ReadUnsent(maxLines: 10).Lines);
    }

    [Fact]
    public void A_full_file_replaces_the_older_one_and_the_upload_keeps_its_place()
    {
        // A line takes 3 bytes with its line break, so a file holds two. After three lines, a1 and
        // a2 are in the old file and b1 is in the new one.
        var file = new AnalyticsFile(folder, maxBytes: 6);
        foreach (string line in "a1 a2 b1".Split(' '))
            file.Append(line);
        var (uploaded, end) = file.ReadUnsent(maxLines: 10);

        // while that upload is on its way
        file.Append("b2");
        file.Append("c1");
        // By now c1 has pushed b1 and b2 into the old file and a1 and a2 out of existence. The end
        // noted after b1 must still be found there, which leaves b2 and c1 unsent.
        file.MarkSent(end);

        Assert.Equal(["a1", "a2", "b1"], uploaded);
        Assert.Equal("b1\nb2\n", File.ReadAllText(Path.Combine(folder, "analytics.old.jsonl")));
        Assert.Equal("c1\n", File.ReadAllText(FilePath));
        Assert.Equal(["b2", "c1"], new AnalyticsFile(folder).ReadUnsent(maxLines: 10).Lines);
    }

    /// <summary>One run of the game, which ends with an upload.</summary>
    private void Play(string url, params string[] events)
    {
        // Disposed when the method returns, so a run is over before the next one opens the same
        // file. The long ExitTimeout keeps a slow machine from cutting off the upload.
        using var sink = new FileAnalyticsSink(
            new AnalyticsFile(folder),
            new ServiceSettings { AnalyticsUrl = url, AnalyticsKey = "key" }
        )
        {
            ExitTimeout = Patience.Limit,
        };
        sink.Start("1.0", isTestDevice: false);
        foreach (string name in events)
            sink.Record(name, new JSONObject { ["playerName"] = "Astrid", ["userLevel"] = 3 });
        sink.Upload();
    }
}
