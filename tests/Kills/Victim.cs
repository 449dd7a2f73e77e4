namespace Marchwyn.Tests.Kills;

using System.Diagnostics;

/// <summary>The process that is killed. It prints the number of each step before it begins.</summary>
internal static class Victim
{
    public const string Command = "--victim";

    public static void PlayUntilKilled(string folder, int run)
    {
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        // the input closes when the parent is gone
        new Thread(static () =>
        {
            Console.In.ReadToEnd();
            System.Environment.Exit(1);
        }).Start();

        var session = new Session(folder, run);
        for (int step = 0; ; step++)
        {
            output.WriteLine(step);
            session.Step();
        }
    }

    /// <summary>Starts the game, kills it shortly after this step has begun, and returns the last step begun.</summary>
    public static int Kill(string folder, int run, int afterStep, TimeSpan delay)
    {
        string program = Path.ChangeExtension(
            typeof(Victim).Assembly.Location,
            OperatingSystem.IsWindows() ? "exe" : null
        );
        using var process = Process.Start(
            new ProcessStartInfo(program, [Command, folder, $"{run}"])
            {
                RedirectStandardOutput = true,
                RedirectStandardInput = true,
            }
        )!; // null only when a process is reused
        int lastStep = -1;
        while (process.StandardOutput.ReadLine() is { } line)
        {
            lastStep = int.Parse(line);
            if (lastStep != afterStep)
                continue;
            Thread.Sleep(delay);
            process.Kill();
        }
        process.WaitForExit();
        return lastStep >= afterStep
            ? lastStep
            : throw new InvalidOperationException($"the game ended by itself in step {lastStep}");
    }
}
