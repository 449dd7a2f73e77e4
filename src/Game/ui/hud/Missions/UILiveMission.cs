/*
 * Switches between a panel with the running mission's description and one with a pause or
 * match-over text, and keeps the clock below its own rules. Ticks reach ShowTime at once, while
 * the start or end of a mission refreshes the panels through ShowCurrentMission after a delay.
 * Enabled rebuilds both from the controller and the last tick, since events raised while the
 * component is disabled do not reach it.
 */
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
        LiveMissionController.OnLiveMissionTimerTicked += ShowTime;
        CountDownTimerText.Object.SetActive(false);
        NormalTimerText.Object.SetActive(true);
        NormalTimerText.Value = "";
        // Without a tick so far the clock stays empty. ShowCurrentMission must follow, because in
        // the mission tutorial it may replace this time with a fixed one.
        if (UILiveMissionTimerWidget.LastTick is { } left)
            ShowTime(left, cooldown: !Missions.IsMissionRunning);
        ShowCurrentMission();
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
        LiveMissionController.OnLiveMissionTimerTicked -= ShowTime;
    }

    private void ShowCurrentMission()
    {
        CurrentLiveMissionPanel.SetActive(Missions.IsMissionRunning);
        NextLiveMissionPanel.SetActive(!Missions.IsMissionRunning);
        if (Missions.IsMissionRunning)
        {
            TextMissionTitle.Value = Missions.GetCurrentLiveMissionData().GetDescription();
            return;
        }
        TextNextMission.Value = Helpers.GetLocalizedString(
            Missions.IsMatchOver ? "LiveMission.MatchOver" : "LiveMission.Pause"
        );
        if (TutorialController.Instance.IsMissionTutorialActive())
            ShowWhatComesNext();
    }

    /// <summary>While dialogs explain the first mission, and then the pause after it, the clock stands still.</summary>
    private void ShowWhatComesNext()
    {
        // The pause's length holds once there is a result. Before the first one, the description
        // and full duration of KillerKing take its place.
        float seconds = Balancing.Instance.LiveMissionDelayBetweenMissions;
        if (Missions.GetLiveMissionResults() is [])
        {
            var mission = Missions.GetData(LiveMissionType.KillerKing);
            TextNextMission.Value = mission.GetDescription();
            seconds = mission.DurationInSeconds;
        }
        ShowTime(TimeSpan.FromSeconds(seconds), cooldown: true);
    }

    /// <summary>
    /// From rest, the top bar needs about 0.6 seconds to slide the normal bar out, so after one
    /// second the text changes out of sight. ShowCurrentMission reads the controller when it runs,
    /// not when the event came.
    /// </summary>
    private void HandleOnLiveMissionStarted(LiveMissionData mission) =>
        CallLater(nameof(ShowCurrentMission), SwitchDelaySeconds);

    private void HandleOnLiveMissionFinished(string winnerName, int winnerId) =>
        CallLater(nameof(ShowCurrentMission), SwitchDelaySeconds);

    private void ShowTime(TimeSpan timeSpan, bool cooldown)
    {
        // the pause after the last mission leads to no other
        var shown = cooldown && Missions.IsMatchOver ? TimeSpan.Zero : timeSpan;
        // The real time left picks the text, even when zero is displayed. At exactly LastSeconds
        // both comparisons hold and both texts are active; below it the normal text is off and
        // keeps its last value.
        CountDownTimerText.Object.SetActive(timeSpan.TotalSeconds <= UILiveMissionTimerWidget.LastSeconds);
        NormalTimerText.Object.SetActive(timeSpan.TotalSeconds >= UILiveMissionTimerWidget.LastSeconds);
        if (NormalTimerText.Object.IsActive)
            NormalTimerText.Value = Helpers.GetMinutesAndSecondsStringFromTimeSpan(shown);
    }
}
