namespace Marchwyn.Services;

/// <summary>Would tell a statistics service what players do; there is none on a desktop.</summary>
public sealed class AnalyticsController : Component
{
    public static AnalyticsController Instance { get; private set; }

    /// <summary>How the match was entered.</summary>
    public string BattleStartType { get; set; } = "";

    /// <summary>How it ended.</summary>
    public string BattleEndState { get; set; } = "";

    public void LogEvent(string eventName) { }

    public bool IsTestDevice() => DebugController.Verbose;

    protected override void Created() => Instance = this;
}
