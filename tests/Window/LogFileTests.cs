/*
 * Checks the limits that LogFile keeps: a log stays within its bytes yet holds its first and last
 * lines, and ten logs remain in the folder. A log that can't be created must not throw either.
 */
namespace Marchwyn.Tests.Window;

using Marchwyn.Desktop;
using Xunit;

public sealed class LogFileTests : IDisposable
{
    private static readonly DateTime Start = new(2030, 1, 31, 20, 15, 0);

    private readonly string folder = Directory.CreateTempSubdirectory("log").FullName;

    /// <summary>
    /// The names start with the date, so ordinal order is order of time and the first entry is the
    /// oldest log.
    /// </summary>
    private string[] Files => [.. Directory.GetFiles(Path.Combine(folder, "logs")).Order(StringComparer.Ordinal)];

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_run_that_logs_without_end_keeps_its_beginning_and_its_end()
    {
        var log = new LogFile(folder, Start, maxBytes: 2000);
        for (int i = 0; i < 1000; i++)
        {
            log.Write($"fault {i}");
            Assert.InRange(new FileInfo(Files[0]).Length, 1, 2000);
        }
        // In UTF-8 this letter takes two bytes, so the line alone has 20,000 bytes against a limit
        // of 2000.
        log.Write(new string('é', 10_000));
        log.Write("the end");

        string[] lines = File.ReadAllLines(Files[0]);
        Assert.Contains(" Marchwyn ", lines[0]);
        Assert.EndsWith(" fault 0", lines[1]);
        Assert.EndsWith(" the end", lines[^1]);
        // However often the middle was dropped, a single mark stands for the gap.
        Assert.Single(lines, "[…]");
        Assert.InRange(new FileInfo(Files[0]).Length, 1, 2000);
    }

    [Fact]
    public void The_last_ten_runs_are_kept()
    {
        for (int day = 0; day < 12; day++)
            _ = new LogFile(folder, Start.AddDays(day));

        Assert.Equal(10, Files.Length);
        // The runs start on 31 January to 11 February; the two oldest are gone, so 2 February
        // comes first.
        Assert.Equal("2030-02-02_20.15.00.log", Path.GetFileName(Files[0]));
    }

    [Fact]
    public void A_log_that_cannot_be_written_is_no_error()
    {
        File.WriteAllText(Path.Combine(folder, "logs"), "in the way");

        new LogFile(folder, Start).Write("fault");
    }
}
