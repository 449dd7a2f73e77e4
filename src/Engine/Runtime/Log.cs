namespace Marchwyn.Engine.Runtime;

/// <summary>The log of the engine and the game. Tests can subscribe to it.</summary>
public static class Log
{
    /// <summary>An error repeated every step would fill the disk and slow the game.</summary>
    private const int MaxRepeats = 10;
    private const int MaxTrackedMessages = 1000;

    private static readonly HashSet<string> WarnedOnce = [];
    private static readonly Dictionary<string, int> RepeatCounts = [];

    public static event Action<LogLevel, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Logs a warning only the first time, for problems that recur every frame.</summary>
    public static void WarnOnce(string text)
    {
        lock (WarnedOnce)
            if (!WarnedOnce.Add(text))
                return;
        Warning(text);
    }

    /// <summary>
    /// Allows messages to be logged again that were suppressed as repeats: in a new world they are news.
    /// </summary>
    internal static void ForgetRepeats()
    {
        lock (WarnedOnce)
            WarnedOnce.Clear();
        lock (RepeatCounts)
            RepeatCounts.Clear();
    }

    private static void Write(LogLevel level, string text)
    {
        if (level != LogLevel.Info && ShouldSuppress(ref text))
            return;
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(text);
        Written?.Invoke(level, text);
    }

    private static bool ShouldSuppress(ref string text)
    {
        lock (RepeatCounts)
        {
            if (RepeatCounts.Count == MaxTrackedMessages)
                RepeatCounts.Clear();
            int count = RepeatCounts[text] = RepeatCounts.GetValueOrDefault(text) + 1;
            if (count == MaxRepeats)
                text += " (further repeats are suppressed)";
            return count > MaxRepeats;
        }
    }
}

public enum LogLevel
{
    Info,
    Warning,
    Error,
}
