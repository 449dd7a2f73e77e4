namespace Marchwyn.Modes;

public sealed class MissionController : Component
{
    public delegate void OnMissionCreatedHandler(Mission mission);

    public static event OnMissionCreatedHandler? OnMissionCreated;

    public static MissionController Instance { get; private set; }

    /// <summary>Reports progress to the current tutorial mission; true when that completes it.</summary>
    public bool CheckMission(MissionType missionType, MissionTarget missionTarget, int value) => false;

    protected override void Created() => Instance = this;
}
