namespace Marchwyn.Tutorial;

/// <summary>
/// Shows the current mission's task, and has the mission finished a moment after each report. The tutorial does not go
/// on without it, so its object stays active and only its content is hidden.
/// </summary>
public sealed class UITutorialMission : Component
{
    private const float DelaySeconds = 1;

    public SceneObject TutorialMissionContent { get; set; }
    public Text TutorialMissionDescriptionText { get; set; }

    [PublicAPI]
    public void ActivateTutorialMissionContent() => TutorialMissionContent.SetActive(true);

    [PublicAPI]
    public void DeactivateTutorialMissionContent() => TutorialMissionContent.SetActive(false);

    public IEnumerator<Wait> SetMission(Mission? mission, float delay)
    {
        if (mission is null)
            yield break;
        yield return Wait.Seconds(delay);
        TutorialMissionDescriptionText.Value = Helpers.GetLocalizedString(mission.DescriptionKey);
        MissionController.Instance.CheckFinishMission();
    }

    protected override void Enabled()
    {
        TutorialMissionContent.SetActive(TutorialController.Instance.IsInTutorial);
        MissionController.OnMissionCreated += HandleOnMissionChanged;
        MissionController.OnMissionUpdate += HandleOnMissionChanged;
        MissionController.OnMissionComplete += HandleOnMissionChanged;
        // the mission may have been reached while the HUD was hidden
        HandleOnMissionChanged(MissionController.Instance.GetCurrentMission());
    }

    protected override void Disabled()
    {
        MissionController.OnMissionCreated -= HandleOnMissionChanged;
        MissionController.OnMissionUpdate -= HandleOnMissionChanged;
        MissionController.OnMissionComplete -= HandleOnMissionChanged;
    }

    private void HandleOnMissionChanged(Mission? mission) => StartRoutine(SetMission(mission, DelaySeconds));
}
