/*
 * Fills one HUD line from two text objects, of which SetText shows one and hides the other. While
 * enabled, the component listens to mission, score, timer and tutorial dialog events, and the
 * handlers pass their text to SetText, directly or through the Show helpers. Enabled chooses the
 * first text from the current state, because events raised earlier were missed. There is no
 * priority between the sources: the text set last stays until another call replaces it.
 */
namespace Marchwyn.UI;

/// <summary>One line that tells the player where he stands: his score, or the time until the next mission.</summary>
public sealed class UILiveMissionPlayer : Component
{
    private const float PunchSeconds = 0.4f;

    /// <summary>
    /// SetText treats only Mission differently; Tutorial and Waiting both go to NextMissionText.
    /// </summary>
    public enum TextType
    {
        Tutorial,
        Mission,
        Waiting,
    }

    /// <summary>
    /// The last punch started, kept so that a new one does not start on top of it.
    /// </summary>
    private Tween? punch;

    public Text CurrentMissionText { get; set; }
    public Text NextMissionText { get; set; }

    private static LiveMissionController Missions => LiveMissionController.Instance;

    public void SetText(string value, TextType type)
    {
        bool isScore = type == TextType.Mission;
        CurrentMissionText.Object.SetActive(isScore);
        NextMissionText.Object.SetActive(!isScore);
        var text = isScore ? CurrentMissionText : NextMissionText;
        // The pattern holds for no punch yet and for a finished one. The comparison needs the old
        // value, so it must come before the assignment below: "3/10" to "4/10" punches, while a
        // timer tick that sets "4/10" again does not.
        if (isScore && text.Value != value && punch is not { IsDone: false })
            punch = text.Object.PunchScale(new Vector3(0.4f), PunchSeconds);
        text.Value = value;
    }

    protected override void Enabled()
    {
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionScore.OnLiveMissionScoreChanged += HandleOnLiveMissionScoreChanged;
        LiveMissionController.OnLiveMissionTimerTicked += HandleOnLiveMissionTimerTicked;
        MissionController.OnMissionCreated += HandleOnMissionUpdate;
        MissionController.OnMissionUpdate += HandleOnMissionUpdate;
        MissionController.OnMissionComplete += HandleOnMissionComplete;
        ZurazUIDialog.OnTutorialDialogOpened += HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed += HandleOnTutorialDialogClosed;

        // The order of the branches decides when several states hold at once: the tutorial hides a
        // running mission, and a running mission hides the wait for the next. In the tutorial
        // after the AfterIntro step nothing is set here, so the line keeps its content until an
        // event arrives.
        var tutorial = TutorialController.Instance;
        if (tutorial.IsInTutorial)
        {
            if (tutorial.CurrentTutorialStep <= TutorialSteps.AfterIntro)
                ShowTerm("Tutorial.Mission.Start", TextType.Tutorial);
        }
        else if (Missions.IsMissionRunning)
            ShowProgress();
        else if (tutorial.IsMissionTutorialActive())
            SetText("Hi!", TextType.Tutorial);
        else if (Missions.IsCheckNextMissionStartTimerRunning)
            ShowTimeUntilNextMission(Missions.GetTimeTillNextLiveMission());
        else if (NetworkController.Instance.IsMatchAgainstFriends)
            ShowTerm("Swarm.Title.Wait", TextType.Waiting);
        else
            SetText("", TextType.Waiting);
    }

    protected override void Disabled()
    {
        // The events are static and outlive this component, so each subscription made in Enabled
        // needs its counterpart here; a forgotten one would go on calling a disabled component,
        // and enabling it again would add a second call.
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionScore.OnLiveMissionScoreChanged -= HandleOnLiveMissionScoreChanged;
        LiveMissionController.OnLiveMissionTimerTicked -= HandleOnLiveMissionTimerTicked;
        MissionController.OnMissionCreated -= HandleOnMissionUpdate;
        MissionController.OnMissionUpdate -= HandleOnMissionUpdate;
        MissionController.OnMissionComplete -= HandleOnMissionComplete;
        ZurazUIDialog.OnTutorialDialogOpened -= HandleOnTutorialDialogOpened;
        ZurazUIDialog.OnTutorialDialogClosed -= HandleOnTutorialDialogClosed;
    }

    private void ShowTerm(string term, TextType type) => SetText(Helpers.GetLocalizedString(term), type);

    /// <summary>
    /// The seconds are rounded to a whole number, so 4.6 seconds read as 5. Once the match is over
    /// no mission follows, and the line is emptied.
    /// </summary>
    private void ShowTimeUntilNextMission(TimeSpan time) =>
        SetText(
            Missions.IsMatchOver
                ? ""
                : Helpers.GetLocalizedString("LiveMission.NextIn").Replace("[value]", $"{time.TotalSeconds:N0}"),
            TextType.Waiting
        );

    private void ShowProgress()
    {
        // A null progress text leaves the line as it was.
        if (Missions.CurrentLiveMission.GetProgressText() is { } progress)
            SetText(progress, TextType.Mission);
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission) => ShowProgress();

    private void HandleOnLiveMissionScoreChanged(IReadOnlyDictionary<int, int> score) => ShowProgress();

    /// <summary>
    /// In a pause the tick carries the time until the next mission; during a mission its time is
    /// ignored and the tick only serves to refresh the score.
    /// </summary>
    private void HandleOnLiveMissionTimerTicked(TimeSpan timeSpan, bool cooldown)
    {
        if (cooldown)
            ShowTimeUntilNextMission(timeSpan);
        // an army that leaves the match changes the table without an event
        else if (!TutorialController.Instance.IsInTutorialMatch)
            ShowProgress();
    }

    private void HandleOnMissionUpdate(Mission mission)
    {
        // A mission that is done is skipped, so its final count cannot replace the text that
        // HandleOnMissionComplete shows in the tutorial.
        if (mission.Number != TutorialMissions.FirstSteps && !mission.IsDone())
            SetText($"{mission.CurrentValue}/{mission.TargetValue}", TextType.Mission);
    }

    private void HandleOnMissionComplete(Mission mission)
    {
        if (TutorialController.Instance.IsInTutorial)
            ShowTerm("Tutorial.Mission.Done", TextType.Tutorial);
    }

    private void HandleOnTutorialDialogOpened(int dialogIndex)
    {
        // These dialogs come with fixed texts instead of live values: the mission bar is explained
        // with an untouched score, such as "0/3" for a target of 3.
        if (dialogIndex == TutorialDialogs.FirstSkillUsed)
            ShowTerm("Tutorial.Mission.Done", TextType.Tutorial);
        else if (dialogIndex is TutorialDialogs.MissionBar or TutorialDialogs.StartMission)
            SetText($"0/{Missions.GetData(LiveMissionType.KillerKing).TargetValue}", TextType.Mission);
        // the pause that the dialogs explain has no ticks
        else if (dialogIndex is TutorialDialogs.MissionWon or TutorialDialogs.MissionLost)
            ShowTimeUntilNextMission(TimeSpan.FromSeconds(Balancing.Instance.LiveMissionDelayBetweenMissions));
    }

    private void HandleOnTutorialDialogClosed(int dialogIndex)
    {
        if (dialogIndex == TutorialDialogs.FirstSkill)
            ShowTerm("Tutorial.Sword", TextType.Tutorial);
    }
}
