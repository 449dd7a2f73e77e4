namespace Marchwyn.Tests.Window;

using System.Collections.Concurrent;
using System.Diagnostics;
using Xunit;

/// <summary>Runs the real program, with its window, as a child process.</summary>
internal sealed class GameProcess : IDisposable
{
    private readonly BlockingCollection<string> lines = [];
    private readonly List<string> consumed = [];
    private readonly Process process;
    private int openStreams = 2;

    public GameProcess(VirtualScreen screen, params IEnumerable<string> arguments)
    {
        string program = Path.Combine(AppContext.BaseDirectory, "Marchwyn.Desktop");
        // the game would ignore this signal, too, when the tests themselves run under nohup
        process = screen.Start("env", ["--default-signal=HUP", program, .. arguments]);
        process.OutputDataReceived += HandleOutput;
        process.ErrorDataReceived += HandleOutput;
        process.ErrorDataReceived += HandleComplaint;
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    public int Id => process.Id;

    /// <summary>The warnings and errors of the game, and those of the server that it has started.</summary>
    public ConcurrentQueue<string> Complaints { get; } = [];

    /// <summary>Waits for an output line that contains this text.</summary>
    public string WaitFor(string text)
    {
        var watch = Stopwatch.StartNew();
        while (
            lines.TryTake(
                out string? line,
                Patience.Limit - watch.Elapsed is { Ticks: > 0 } remaining ? remaining : TimeSpan.Zero
            )
        )
        {
            consumed.Add(line);
            if (line.Contains(text))
                return line;
        }
        throw new TimeoutException($"the game never said \"{text}\", but:\n{string.Join('\n', consumed)}");
    }

    public int WaitForExit()
    {
        Assert.True(process.WaitForExit(Patience.Limit), "the game did not end");
        Assert.True(SpinWait.SpinUntil(() => lines.IsAddingCompleted, Patience.Limit), "its output did not end");
        return process.ExitCode;
    }

    public void Dispose()
    {
        if (!process.HasExited)
            process.Kill(entireProcessTree: true);
        process.Dispose();
    }

    private void HandleComplaint(object sender, DataReceivedEventArgs args)
    {
        if (args.Data is { Length: > 0 } line)
            Complaints.Enqueue(line);
    }

    private void HandleOutput(object sender, DataReceivedEventArgs args)
    {
        if (args.Data is not null)
            lines.Add(args.Data);
        else if (Interlocked.Decrement(ref openStreams) == 0)
            lines.CompleteAdding();
    }
}
