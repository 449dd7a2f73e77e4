namespace Marchwyn.LiveMission;

// The countdown of the pause and the mission's timer. Times are on the room's clock, which wraps.
public sealed partial class LiveMissionController
{
    private const float PollSeconds = 0.1f;
    private const int CountdownSeconds = 10;

    /// <summary>Between the players' ideas of the room's time, in milliseconds.</summary>
    private const int MaxClockDifference = 1000;

    /// <summary>
    /// A master who hangs is replaced sooner than that. One who is there, but neither starts missions nor ends them,
    /// keeps his role.
    /// </summary>
    private const int MaxDelaySeconds = 20;

    public delegate void OnLiveMissionCooldownStartedHandler(int secondsLeft);

    public static event OnLiveMissionCooldownStartedHandler? OnLiveMissionCooldownStarted;

    public delegate void OnLiveMissionCountdownStartedHandler();

    /// <summary>Ten seconds of the pause are left.</summary>
    public static event OnLiveMissionCountdownStartedHandler? OnLiveMissionCountdownStarted;

    public delegate void OnLiveMissionTimerTickedHandler(TimeSpan timeSpan, bool cooldown);

    /// <summary>Raised once a second with the time left of the pause ("cooldown") or of the mission.</summary>
    public static event OnLiveMissionTimerTickedHandler? OnLiveMissionTimerTicked;

    private int nextMissionStartTime;
    private Routine? checkNextMissionStartTimer;
    private Routine? runTimer;

    public bool IsCheckNextMissionStartTimerRunning => checkNextMissionStartTimer is { IsDone: false };

    public TimeSpan GetTimeLeftInMission() =>
        IsMissionRunning ? ToWholeSeconds(Math.Max(0, MillisecondsUntil(CurrentLiveMission.EndTimeStamp))) : default;

    /// <summary>Negative once the start has passed.</summary>
    public TimeSpan GetTimeTillNextLiveMission() => ToWholeSeconds(MillisecondsUntil(nextMissionStartTime));

    /// <param name="setTime">False where the master's countdown has already set the time.</param>
    public void StartNewRoundTimer(bool setTime)
    {
        if (TutorialController.Instance.IsInTutorial)
            return;
        StopNextMissionTimer();
        checkNextMissionStartTimer = StartRoutine(CheckNextMissionStart(setTime));
        SafeCall.Raise(
            this,
            OnLiveMissionCooldownStarted,
            static handler => handler(Balancing.Instance.LiveMissionDelayBetweenMissions)
        );
    }

    public void StopNextMissionTimer() => checkNextMissionStartTimer?.Stop();

    public void StartTimer()
    {
        StopTimer();
        var mission = CurrentLiveMission;
        int duration = 1000 * mission.LiveMissionData.DurationInSeconds;
        // a joiner has the end from the master, who could name any
        if (MillisecondsUntil(mission.EndTimeStamp) > duration + MaxClockDifference)
            mission.EndTimeStamp = unchecked(Client.Time + duration);
        runTimer = StartRoutine(RunTimer(mission));
    }

    public void StopTimer() => runTimer?.Stop();

    private static int MillisecondsUntil(int time) => unchecked(time - Client.Time);

    private static int GetEarlier(int time, int other) => unchecked(time - other) < 0 ? time : other;

    private static int GetPauseEnd(int start) =>
        unchecked(start + (Balancing.Instance.LiveMissionDelayBetweenMissions * 1000));

    private static TimeSpan ToWholeSeconds(int milliseconds) => TimeSpan.FromSeconds(milliseconds / 1000);

    private IEnumerator<Wait> CheckNextMissionStart(bool setTime)
    {
        if (TutorialController.Instance.IsMissionTutorialActive())
            yield break;
        while (Client.Time == 0)
            yield return Wait.Seconds(PollSeconds);
        if (setTime)
            nextMissionStartTime = GetPauseEnd(Client.Time);
        while (Tick(nextMissionStartTime, cooldown: true) is { } wait)
            yield return wait;
        // never in the caller's frame, and not before a slow master's arena has loaded; a guest may become the master
        do
        {
            yield return Wait.NextFrame;
            if (!IsDelayedByMaster(nextMissionStartTime))
                continue;
            LeaveIdleMaster();
            yield break;
        } while (!Client.IsMaster || !SwarmsController.Instance.Exists());
        // its coins need no explanation
        StartNextLiveMission(
            isFirstMissionAfterTutorialMission: lastMissionType == LiveMissionType.KillerKing
                && TutorialController.Instance.CurrentTutorialStep == TutorialSteps.LeagueTutorial
        );
    }

    private static bool IsDelayedByMaster(int time) =>
        !Client.IsMaster && MillisecondsUntil(time) < -1000 * MaxDelaySeconds;

    /// <summary>Continues in another room. Friends stay together, and leave when they like.</summary>
    private void LeaveIdleMaster()
    {
        if (
            !NetworkController.Instance.IsMatchAgainstFriends
            && SwarmGroupController.Instance.Exists()
            && SelectNextRandomLiveMission() != LiveMissionType.None
        )
        {
            NetworkController.Instance.AvoidOthersMatches();
            GUIController.Instance.ActionContinueBattle();
        }
    }

    private IEnumerator<Wait> RunTimer(LiveMission mission)
    {
        while (Tick(mission.EndTimeStamp, cooldown: false) is { } wait)
            yield return wait;
        TimeOver(mission);
        // the finish stops this routine
        yield return Wait.Until(() => IsDelayedByMaster(mission.EndTimeStamp), PollSeconds);
        FinishCurrentMission(LiveMission.Nobody, Client.Time);
    }

    private static void TimeOver(LiveMission mission) => mission.StopLiveMission();

    /// <summary>Raises a tick, and returns the wait for the next full second; null at the end.</summary>
    private Wait? Tick(int endTime, bool cooldown)
    {
        int millisecondsLeft = Math.Max(0, MillisecondsUntil(endTime));
        // rounded, so that a frame that comes a little early or late neither repeats nor skips a number
        int secondsLeft = (millisecondsLeft + 500) / 1000;
        SafeCall.Raise(
            this,
            OnLiveMissionTimerTicked,
            (Left: TimeSpan.FromSeconds(secondsLeft), cooldown),
            static (handler, tick) => handler(tick.Left, tick.cooldown)
        );
        if (cooldown && secondsLeft % 60 == CountdownSeconds)
            SafeCall.Raise(this, OnLiveMissionCountdownStarted, static handler => handler());
        if (secondsLeft == 0)
            return null;
        return Wait.Seconds((millisecondsLeft - ((secondsLeft - 1) * 1000)) / 1000f);
    }
}
