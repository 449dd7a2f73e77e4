namespace Marchwyn.Modes;

/// <summary>Holds the tutorial's current mission, and counts the local player's deeds for it.</summary>
public sealed partial class MissionController : Component
{
    public delegate void OnMissionCompleteHandler(Mission mission);

    public static event OnMissionCompleteHandler? OnMissionComplete;

    public delegate void OnMissionCreatedHandler(Mission mission);

    /// <summary>A mission has become the current one, or is shown again after a respawn.</summary>
    public static event OnMissionCreatedHandler? OnMissionCreated;

    public delegate void OnMissionUpdateHandler(Mission mission);

    /// <summary>Raised for every report, also one that the current mission does not count.</summary>
    public static event OnMissionUpdateHandler? OnMissionUpdate;

    private Mission? currentMission;

    public static MissionController Instance { get; private set; }

    public List<Mission> PossibleTutorialMissions { get; set; } = [];

    private static bool IsTraining => GameState.Instance.CurrentPlayMode == GameState.PlayMode.Training;

    public Mission? GetCurrentMission() => currentMission;

    /// <summary>Reports progress to the current mission; true when that brings it to its target.</summary>
    public bool CheckMission(MissionType missionType, MissionTarget missionTarget, int value)
    {
        if (
            currentMission is not { } mission
            || IsTraining
            || TutorialController.Instance.CurrentTutorialStep
                is TutorialSteps.FirstRegularMatch
                    or TutorialSteps.TopBarShown
        )
            return false;
        bool isReached = mission.CheckMission(missionType, missionTarget, value);
        OnMissionUpdate?.Invoke(mission);
        return isReached;
    }

    /// <summary>Starts the mission with this number, if there is one.</summary>
    public void GenerateTutorialMission(int tutorialMissionStep)
    {
        foreach (var mission in PossibleTutorialMissions.FindAll(m => m.MissionID == $"{tutorialMissionStep}"))
        {
            currentMission = mission;
            mission.ResetProgress();
            OnMissionCreated?.Invoke(mission);
        }
    }

    /// <summary>Announces the current mission if it is done.</summary>
    public void CheckFinishMission()
    {
        if (IsTraining || currentMission is not { } mission || !mission.IsDone())
            return;
        OnMissionComplete?.Invoke(mission);
        bool isKept =
            !TutorialController.Instance.IsInTutorial
            && MainUIController.Instance.CurrentGameScreen == GameScreen.Battle;
        // a listener may have started the next mission
        if (!isKept && currentMission == mission && mission.IsDone())
            currentMission = null;
    }

    public void AbortCurrentMission() => currentMission = null;

    protected override void Created() => Instance = this;
}
