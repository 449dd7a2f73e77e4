namespace Marchwyn.Services;

/// <summary>The analytics interface; a desktop has no analytics service.</summary>
public sealed class AnalyticsController : Component
{
    public static AnalyticsController Instance { get; private set; }

    /// <summary>How the match was entered.</summary>
    public string BattleStartType { get; set; } = "";

    /// <summary>How the match ended.</summary>
    public string BattleEndState { get; set; } = "";

    public void LogEvent(string eventName) { }

    public bool IsTestDevice() => DebugController.Verbose;

    protected override void Created() => Instance = this;
}
