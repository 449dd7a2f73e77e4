namespace Marchwyn.LiveMission;

/// <summary>How one kind of live mission is tuned.</summary>
public sealed class LiveMissionData
{
    public LiveMissionType LiveMissionType { get; set; }

    /// <summary>The winning score, for missions that have one.</summary>
    public int TargetValue { get; set; }
    public int DurationInSeconds { get; set; }
    public int Points { get; set; }

    /// <summary>The mission can be selected.</summary>
    public bool IsAvailable { get; set; }
}
