namespace Marchwyn.Core;

/// <summary>Debug logging; release builds write nothing.</summary>
public static class DebugController
{
    public static bool Verbose { get; internal set; } =
#if DEBUG
        true;
#else
        false;
#endif

    public static void Log(string text)
    {
        if (Verbose)
            Engine.Runtime.Log.Info(text);
    }

    public static void LogWarning(string text)
    {
        if (Verbose)
            Engine.Runtime.Log.Warning(text);
    }

    public static void LogError(string text)
    {
        if (Verbose)
            Engine.Runtime.Log.Error(text);
    }
}
