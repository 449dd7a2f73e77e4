namespace Marchwyn.Tutorial;

/// <summary>Starts the parts of the tutorial and reports its milestones.</summary>
public sealed partial class TutorialController
{
    public void StartTutorial() { }

    public void StartMenuTutorial(bool afterGameStart) { }

    public void SkipTutorial() { }

    public void StartQuestTutorial() { }

    /// <summary>Starts the match of the mission tutorial.</summary>
    public void StartMissionTutorial() => NetworkController.Instance.StartBattle("");

    public void TrackTutorialStepStarted(int step, string description) { }

    public void TrackTutorialStepEnded(int step, string description, string uiLocation) { }
}
