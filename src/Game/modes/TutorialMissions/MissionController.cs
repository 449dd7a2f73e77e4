namespace Marchwyn.Modes;

public sealed class MissionController : Component
{
    public delegate void OnMissionCompleteHandler(Mission mission);

    public static event OnMissionCompleteHandler? OnMissionComplete;

    public delegate void OnMissionCreatedHandler(Mission mission);

    public static event OnMissionCreatedHandler? OnMissionCreated;

    public delegate void OnMissionUpdateHandler(Mission mission);

    public static event OnMissionUpdateHandler? OnMissionUpdate;

    public static MissionController Instance { get; private set; }

    public Mission? GetCurrentMission() => null;

    public void GenerateTutorialMission(int tutorialMissionStep) { }

    public void CheckFinishMission() { }

    /// <summary>Reports progress to the current tutorial mission; true when that completes it.</summary>
    public bool CheckMission(MissionType missionType, MissionTarget missionTarget, int value) => false;

    protected override void Created() => Instance = this;
}
