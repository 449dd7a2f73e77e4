namespace Marchwyn.LiveMission;

/// <summary>A short contest within a match; the type None stands for the pause between two.</summary>
public class LiveMission
{
    public LiveMissionType LiveMissionType { get; init; }
}
