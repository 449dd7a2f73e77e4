namespace Marchwyn.LiveMission;

/// <summary>The tuning values of one live mission type.</summary>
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
