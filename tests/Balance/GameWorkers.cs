namespace Marchwyn.Tests.Balance;

using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;

/// <summary>
/// Spreads matches and lives over processes of this program, because a process holds one game. Each reads a setup a
/// line, and answers with a result.
/// </summary>
internal static class GameWorkers
{
    public const string WorkerArgument = "--worker";

    /// <summary>Marks the results among what the game prints.</summary>
    private const string ResultPrefix = "result ";

    /// <summary>The results in the order of the setups.</summary>
    public static List<TResult> Play<TSetup, TResult>(IReadOnlyList<TSetup> setups, int processes)
    {
        var results = new TResult[setups.Count];
        var waiting = new ConcurrentQueue<int>(Enumerable.Range(0, setups.Count));
        Parallel.For(
            0,
            Math.Min(processes, setups.Count),
            new ParallelOptions { MaxDegreeOfParallelism = processes },
            _ =>
            {
                using var worker = Start();
                while (waiting.TryDequeue(out int index))
                    results[index] = Ask<TSetup, TResult>(worker, setups[index]);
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
            var (kind, setup) = (line[..line.IndexOf(' ')], line[line.IndexOf(' ')..]);
            string result =
                kind == nameof(LifeSetup)
                    ? JsonSerializer.Serialize(Milestones.Find(Life.Play(Read<LifeSetup>(setup))))
                    : JsonSerializer.Serialize(MatchRun.Play(Read<MatchSetup>(setup)));
            Console.WriteLine(ResultPrefix + result);
        }
    }

    private static T Read<T>(string json) => JsonSerializer.Deserialize<T>(json)!; // never null: this program wrote it

    private static Process Start() =>
        Process.Start(
            new ProcessStartInfo(System.Environment.ProcessPath!, [WorkerArgument]) // it is this program
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            }
        )!; // null only when a process is reused

    private static TResult Ask<TSetup, TResult>(Process worker, TSetup setup)
    {
        worker.StandardInput.WriteLine($"{typeof(TSetup).Name} {JsonSerializer.Serialize(setup)}");
        while (worker.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith(ResultPrefix, StringComparison.Ordinal))
                return Read<TResult>(line[ResultPrefix.Length..]);
        }
        throw new InvalidOperationException($"a worker has ended during {setup}");
    }
}
