namespace Marchwyn.LiveMission;

/// <summary>A short contest within a match; the one of kind None stands for the time between two.</summary>
public class LiveMission
{
    public LiveMissionType LiveMissionType { get; init; }
}
