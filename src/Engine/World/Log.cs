namespace Marchwyn.Engine;

/// <summary>Where the engine and the game write what happened. A test can listen.</summary>
public static class Log
{
    private static readonly HashSet<string> Told = [];

    public static event Action<LogLevel, string>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warning(string text) => Write(LogLevel.Warning, text);
    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>For faults that would come every frame: the first one is enough.</summary>
    public static void WarnOnce(string text)
    {
        lock (Told)
            if (!Told.Add(text))
                return;
        Warning(text);
    }

    private static void Write(LogLevel level, string text)
    {
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(text);
        Written?.Invoke(level, text);
    }
}

public enum LogLevel { Info, Warning, Error }
