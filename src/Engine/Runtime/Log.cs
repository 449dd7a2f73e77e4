namespace Marchwyn.Engine.Runtime;

/// <summary>The log of the engine and the game. Tests can subscribe to it.</summary>
public static class Log
{
    /// <summary>An error repeated every step would fill the disk and slow the game.</summary>
    private const int MostRepeats = 10;
    private const int MostRemembered = 1000;

    private static readonly HashSet<string> Told = [];
    private static readonly Dictionary<string, int> Warnings = [];

    public static event Action<LogLevel, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Logs a warning only the first time, for problems that recur every frame.</summary>
    public static void WarnOnce(string text)
    {
        lock (Told)
            if (!Told.Add(text))
                return;
        Warning(text);
    }

    private static void Write(LogLevel level, string text)
    {
        if (level != LogLevel.Info && IsTooOften(ref text))
            return;
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(text);
        Written?.Invoke(level, text);
    }

    private static bool IsTooOften(ref string text)
    {
        lock (Warnings)
        {
            if (Warnings.Count == MostRemembered)
                Warnings.Clear();
            int times = Warnings[text] = Warnings.GetValueOrDefault(text) + 1;
            if (times == MostRepeats)
                text += " (further repeats are suppressed)";
            return times > MostRepeats;
        }
    }
}

public enum LogLevel
{
    Info,
    Warning,
    Error,
}
