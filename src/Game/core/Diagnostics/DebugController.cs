namespace Marchwyn.Core;

/// <summary>Writes to the log. Warnings and errors are always logged, everything else only in debug builds.</summary>
public static class DebugController
{
    /// <summary>
    /// Whether this is a debug build. That changes far more than logging: a debug build has its own lobby, clock and
    /// backend, and never meets a release build. See "Debug builds" in docs/architecture.md.
    /// </summary>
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

    public static void LogWarning(string text) => Engine.Runtime.Log.Warning(text);

    public static void LogError(string text) => Engine.Runtime.Log.Error(text);
}
