namespace Marchwyn.Tests.Speed;

using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using Marchwyn.Engine.Content;

/// <summary>
/// Runs the game that ./play has built until it has measured itself, and reads the figures that it prints.
/// </summary>
internal sealed class GameWindow
{
    private readonly string output;

    public GameWindow(params string[] options)
    {
        string program = Path.Combine(ContentLocator.Find(), "..", "src/Desktop/bin/play/Marchwyn.Desktop");
        string[] arguments = [.. options, "--port", $"{Ports.Free()}"]; // a new server, as at most starts
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!; // null only when a process is reused
        var lines = new List<string>();
        while (process.StandardOutput.ReadLine() is { } line)
        {
            Report.Note(line);
            lines.Add(line);
        }
        process.WaitForExit();
        if (process.ExitCode != 0)
            throw new InvalidOperationException($"the game ended with code {process.ExitCode}");
        output = string.Join('\n', lines);
    }

    /// <summary>The largest number that the game has printed in place of the # in this text.</summary>
    public double Read(string text)
    {
        var numbers = Regex.Matches(output, Regex.Escape(text).Replace(@"\#", @"([\d.]+)"));
        return numbers.Count > 0
            ? numbers.Max(static match => double.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture))
            : throw new InvalidOperationException($"the game did not print \"{text}\"");
    }
}
