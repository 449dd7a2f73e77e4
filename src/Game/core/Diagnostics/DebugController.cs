namespace Marchwyn.Core;

/// <summary>
/// The game's way into the log. Warnings and errors always reach it; what merely goes on is told by debug builds only.
/// </summary>
public static class DebugController
{
    /// <summary>
    /// Whether this is a debug build, and far more than logging: such a game uses its own lobby, clock and backend, and
    /// never meets a release build. docs/architecture.md tells it under "Debug builds".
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
