namespace Marchwyn.UI;

/// <summary>The top bar's view of the running mission or of the pause, with its clock.</summary>
public sealed class UILiveMission : Component
{
    /// <summary>The view changes while the announcer has taken the bar's place.</summary>
    private const float SwitchDelaySeconds = 1;

    public SceneObject LiveMissionObjects { get; set; }
    public SceneObject CurrentLiveMissionPanel { get; set; }
    public SceneObject NextLiveMissionPanel { get; set; }
    public Text NormalTimerText { get; set; }
    public Text CountDownTimerText { get; set; }
    public Text TextMissionTitle { get; set; }
    public Text TextNextMission { get; set; }

    private static LiveMissionController Missions => LiveMissionController.Instance;

    protected override void Enabled()
    {
        LiveMissionObjects.SetActive(!TutorialController.Instance.IsInTutorial);
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
        LiveMissionController.OnLiveMissionTimerTicked += HandleOnLiveMissionTimerTicked;
        CountDownTimerText.Object.SetActive(false);
        NormalTimerText.Object.SetActive(true);
        NormalTimerText.Value = "";
        ShowCurrentMission();
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionController.OnLiveMissionTimerTicked -= HandleOnLiveMissionTimerTicked;
    }

    private void ShowCurrentMission()
    {
        CurrentLiveMissionPanel.SetActive(Missions.IsMissionRunning);
        NextLiveMissionPanel.SetActive(!Missions.IsMissionRunning);
        if (Missions.IsMissionRunning)
            TextMissionTitle.Value = Missions.GetCurrentLiveMissionData().GetDescription();
        else if (TutorialController.Instance.IsMissionTutorialActive() && Missions.GetLiveMissionResults() is [])
            ShowPreview(Missions.GetData(LiveMissionType.KillerKing));
        else
            TextNextMission.Value = Helpers.GetLocalizedString(
                Missions.IsMatchOver ? "LiveMission.MatchOver" : "LiveMission.Pause"
            );
    }

    /// <summary>A dialog explains the bar before the first mission has started.</summary>
    private void ShowPreview(LiveMissionData mission)
    {
        TextNextMission.Value = mission.GetDescription();
        NormalTimerText.Value = Helpers.GetMinutesAndSecondsStringFromTimeSpan(
            TimeSpan.FromSeconds(mission.DurationInSeconds)
        );
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission) =>
        CallLater(nameof(ShowCurrentMission), SwitchDelaySeconds);

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) =>
        CallLater(nameof(ShowCurrentMission), SwitchDelaySeconds);

    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown)
    {
        // the pause after the last mission leads to no other
        var shown = cooldown && Missions.IsMatchOver ? TimeSpan.Zero : timeSpan;
        CountDownTimerText.Object.SetActive(timeSpan.TotalSeconds <= UILiveMissionTimerWidget.LastSeconds);
        NormalTimerText.Object.SetActive(timeSpan.TotalSeconds >= UILiveMissionTimerWidget.LastSeconds);
        if (NormalTimerText.Object.IsActive)
            NormalTimerText.Value = Helpers.GetMinutesAndSecondsStringFromTimeSpan(shown);
    }
}
