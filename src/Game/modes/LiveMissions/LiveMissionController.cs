namespace Marchwyn.LiveMission;

/// <summary>Runs three live missions in every match, with pauses between them.</summary>
public sealed class LiveMissionController : Component
{
    public delegate void OnLiveMissionStartedHandler(LiveMissionData mission);

    public static event OnLiveMissionStartedHandler? OnLiveMissionStarted;

    public delegate void OnLiveMissionFinishedHandler(string winnerName, int winnerID);

    public static event OnLiveMissionFinishedHandler? OnLiveMissionFinished;

    public delegate void OnLiveMissionCooldownStartedHandler(int secondsLeft);

    public static event OnLiveMissionCooldownStartedHandler? OnLiveMissionCooldownStarted;

    public delegate void OnLiveMissionCountdownStartedHandler();

    public static event OnLiveMissionCountdownStartedHandler? OnLiveMissionCountdownStarted;

    public static LiveMissionController Instance { get; private set; }

    public LiveMission CurrentLiveMission { get; private set; } = new();

    /// <summary>The soldier count of the golden goat's army before its transformation.</summary>
    public int PreGoldenGoatBoidCount { get; set; }

    public LiveMissionType GetCurrentLiveMissionType() => CurrentLiveMission.LiveMissionType;

    /// <summary>The leading army's id; -1 for none.</summary>
    public int GetCurrentMissionLeaderPlayerId() => -1;

    public IReadOnlyList<object> GetLiveMissionResults() => [];

    public void StopLiveMission() => CurrentLiveMission = new LiveMission();

    public void StartLiveMissionResultsTracking() { }

    protected override void Created() => Instance = this;
}
