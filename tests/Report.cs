namespace Marchwyn.Tests;

/// <summary>
/// Prints each figure beside its goal. The script measure collects those of several programs in one table.
/// </summary>
internal static class Report
{
    private static readonly string? TableFile = System.Environment.GetEnvironmentVariable("MEASURE_TABLE");

    public static int Missed { get; private set; }

    /// <summary>For a program that ends. The script finds missed goals in its table; to it, a code means a crash.</summary>
    public static int ExitCode => Missed > 0 && TableFile is null ? 1 : 0;

    public static void Title(string text)
    {
        Console.WriteLine();
        Print(text);
    }

    public static void AtLeast(string name, double value, double goal, string format = "0 %") =>
        Line(name, value.ToString(format), $"at least {goal.ToString(format)}", value >= goal);

    public static void AtMost(string name, double value, double goal, string format = "0 %") =>
        Line(name, value.ToString(format), $"at most {goal.ToString(format)}", value <= goal);

    public static void Between(string name, double value, double from, double to, string format = "0 %") =>
        Line(
            name,
            value.ToString(format),
            $"{from.ToString(format)} to {to.ToString(format)}",
            value >= from && value <= to
        );

    /// <summary>Prints what explains the figures but has no goal; the table leaves it out.</summary>
    public static void Note(string text) => Console.WriteLine($"  {text}");

    private static void Line(string name, string value, string goal, bool isMet)
    {
        if (!isMet)
            Missed++;
        Print($"  {name, -52} {value, 10}   wanted {goal}{(isMet ? "" : "   MISSED")}");
    }

    private static void Print(string line)
    {
        Console.WriteLine(line);
        if (TableFile is not null)
            File.AppendAllText(TableFile, line + '\n');
    }
}
