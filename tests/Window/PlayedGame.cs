/*
 * Starts the game on a virtual screen and gathers its output and error lines in one queue, filled
 * by the process's callbacks and emptied by WaitFor. The queue is closed when both streams have
 * ended, so a wait stops early if the game dies. Lines once read don't come back: wait for texts
 * in the order they are written.
 */
namespace Marchwyn.Tests.Window;

using System.Collections.Concurrent;
using System.Diagnostics;
using Xunit;

/// <summary>Runs the real program, with its window, as a child process.</summary>
internal sealed class PlayedGame : IDisposable
{
    /// <summary>Far more than anything here takes, also on a busy machine.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    private readonly BlockingCollection<string> lines = [];
    private readonly List<string> read = [];
    private readonly Process process;
    private int openStreams = 2;

    public PlayedGame(VirtualScreen screen, params IEnumerable<string> arguments)
    {
        process = screen.Start(Path.Combine(AppContext.BaseDirectory, "Marchwyn.Desktop"), arguments);
        // The handlers are attached before reading begins, so no line is missed.
        process.OutputDataReceived += Keep;
        process.ErrorDataReceived += Keep;
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
    }

    /// <summary>Waits for an output line that contains this text.</summary>
    public string WaitFor(string words)
    {
        var watch = Stopwatch.StartNew();
        // TryTake refuses negative times, so after 61 seconds the remaining -1 becomes zero, which
        // still takes a line that is already there.
        while (lines.TryTake(out string? line, Patience - watch.Elapsed is { Ticks: > 0 } left ? left : TimeSpan.Zero))
        {
            read.Add(line);
            if (line.Contains(words))
                return line;
        }
        throw new TimeoutException($"the game never said \"{words}\", but:\n{string.Join('\n', read)}");
    }

    public int WaitForEnd()
    {
        Assert.True(process.WaitForExit(Patience), "the game did not end");
        return process.ExitCode;
    }

    public void Dispose()
    {
        // Disposing a Process doesn't end it, so the game is killed first, together with its child
        // processes.
        if (!process.HasExited)
            process.Kill(entireProcessTree: true);
        process.Dispose();
    }

    private void Keep(object sender, DataReceivedEventArgs told)
    {
        // A null marks the end of one stream. The two streams may end at the same moment on
        // different threads, hence the atomic countdown.
        if (told.Data is not null)
            lines.Add(told.Data);
        else if (Interlocked.Decrement(ref openStreams) == 0)
            lines.CompleteAdding();
    }
}
