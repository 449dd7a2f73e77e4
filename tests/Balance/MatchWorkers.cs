namespace Marchwyn.Tests.Balance;

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;

/// <summary>
/// Spreads matches over processes of this program, because a process holds one game. Each reads a setup a line, and
/// answers with a result.
/// </summary>
internal static class MatchWorkers
{
    public const string WorkerArgument = "--worker";

    /// <summary>Marks the results among what the game prints.</summary>
    private const string ResultPrefix = "result ";

    /// <summary>The results in the order of the setups.</summary>
    public static List<MatchResult> Play(IReadOnlyList<MatchSetup> setups, int processes)
    {
        var results = new MatchResult[setups.Count];
        var waiting = new ConcurrentQueue<int>(Enumerable.Range(0, setups.Count));
        Parallel.For(
            0,
            Math.Min(processes, setups.Count),
            new ParallelOptions { MaxDegreeOfParallelism = processes },
            _ =>
            {
                using var worker = Start();
                while (waiting.TryDequeue(out int index))
                    results[index] = Ask(worker, setups[index]);
                worker.StandardInput.Close();
                worker.WaitForExit();
            }
        );
        return [.. results];
    }

    /// <summary>The worker's side.</summary>
    public static void Serve()
    {
        while (Console.ReadLine() is { } line)
        {
            var setup = JsonSerializer.Deserialize<MatchSetup>(line)!; // never null: the parent wrote it
            Console.WriteLine(ResultPrefix + JsonSerializer.Serialize(MatchRun.Play(setup)));
        }
    }

    private static Process Start() =>
        Process.Start(
            new ProcessStartInfo(System.Environment.ProcessPath!, [MatchWorkers.WorkerArgument]) // it is this program
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            }
        )!; // null only when a process is reused

    private static MatchResult Ask(Process worker, MatchSetup setup)
    {
        worker.StandardInput.WriteLine(JsonSerializer.Serialize(setup));
        while (worker.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith(ResultPrefix, StringComparison.Ordinal))
                return JsonSerializer.Deserialize<MatchResult>(line[ResultPrefix.Length..])!; // the worker wrote it
        }
        throw new InvalidOperationException($"a worker has ended during the match {setup}");
    }
}
