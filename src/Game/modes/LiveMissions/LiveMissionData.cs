namespace Marchwyn.LiveMission;

/// <summary>How one kind of live mission is tuned.</summary>
public sealed class LiveMissionData
{
    public LiveMissionType LiveMissionType { get; set; }

    /// <summary>The score that wins, where a score does.</summary>
    public int TargetValue { get; set; }
    public int DurationInSeconds { get; set; }
    public int Points { get; set; }

    /// <summary>It may be drawn.</summary>
    public bool IsAvailable { get; set; }
}
