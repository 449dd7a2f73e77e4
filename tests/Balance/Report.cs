/*
 * Writes balance figures to the console, each beside its goal, and counts the misses. AtLeast,
 * AtMost and Between test the number and format it; Line prints the row and adds a miss to Missed,
 * which runs on for the whole process.
 */
namespace Marchwyn.Tests.Balance;

/// <summary>Prints each figure beside its goal.</summary>
internal static class Report
{
    public static int Missed { get; private set; }

    public static void Title(string text) => Console.WriteLine($"\n{text}");

    /// <summary>
    /// The unrounded value is tested, so 0.496 misses a goal of 0.5 although both print as 50 %.
    /// NaN misses too.
    /// </summary>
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

    public static void Note(string text) => Console.WriteLine($"  {text}");

    private static void Line(string name, string value, string goal, bool isMet)
    {
        if (!isMet)
            Missed++;
        Console.WriteLine($"  {name, -52} {value, 6}   wanted {goal}{(isMet ? "" : "   MISSED")}");
    }
}
