/*
 * Holds the list of armies and the player's own army, and ties them to the game's events. AddGroup
 * and RemoveGroup change the list and announce it, while SetPlayerGroup stores the player's army
 * separately. The lookups and orders of this class work on these two fields. Enabled empties the
 * list and subscribes to panel, match and live mission events, whose handlers pass orders on to
 * the armies, until Disabled unsubscribes.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>All armies of the match.</summary>
public sealed partial class SwarmsController : Component
{
    public delegate void OnPlayerSwarmSpawnHandler();

    public static event OnPlayerSwarmSpawnHandler? OnPlayerSwarmSpawn;

    public delegate void OnEnemyArmyCollisionHandler(
        SwarmController swarm1,
        SwarmController swarm2,
        Vector3 contactPoint
    );

    public static event OnEnemyArmyCollisionHandler? OnEnemyArmyCollision;

    public delegate void OnSwarmGroupActivationChangedHandler(int groupId, bool active);

    public static event OnSwarmGroupActivationChangedHandler? OnSwarmGroupActivationChanged;

    public delegate void OnPlayerSwarmHitCriticalHandler(float delay);

    public static event OnPlayerSwarmHitCriticalHandler? OnPlayerSwarmHitCritical;

    /// <summary>
    /// One list shared by all callers that find no player army, so nothing may be added to it.
    /// </summary>
    private static readonly List<SwarmController> NoSwarms = [];

    /// <summary>
    /// Can still hold armies that no longer exist, so test an entry with Exists or OrNull before
    /// using it.
    /// </summary>
    private readonly List<SwarmGroupController> swarmGroups = [];
    private SwarmGroupController? playerSwarmGroup;

    public static SwarmsController Instance { get; private set; }

    /// <summary>The army that won last: whoever dies now was killed by it.</summary>
    public int LastWinningSwarmGroup { get; set; }
    public bool ShowFightDamageFeedback { get; set; }

    public void AddGroup(SwarmGroupController army)
    {
        // Duplicates are not filtered: an army added twice would get each order twice.
        swarmGroups.Add(army);
        // Raised after the change, so a listener can already look the army up by its id.
        OnSwarmGroupActivationChanged?.Invoke(army.GetGroupID(), true);
    }

    public void RemoveGroup(SwarmGroupController army)
    {
        swarmGroups.Remove(army);
        OnSwarmGroupActivationChanged?.Invoke(army.GetGroupID(), false);
    }

    public void SetPlayerGroup(SwarmGroupController army)
    {
        // Stored before the event, so that listeners can use the player lookups. An army without a
        // local owner is stored too, but not announced.
        playerSwarmGroup = army;
        if (army.Get<NetworkView>()?.Owner is { IsLocal: true })
            OnPlayerSwarmSpawn?.Invoke();
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        // Empties the list without raising any event; armies must be added after this.
        swarmGroups.Clear();
        GUIController.OnGamePanelOpenClose += HandleOnGamePanelOpenClose;
        GameController.OnCancelGameStarted += HandleOnCancelGameStarted;
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
    }

    /// <summary>
    /// These events are static: a handler left behind would still be called, and would keep this
    /// component in memory.
    /// </summary>
    protected override void Disabled()
    {
        GUIController.OnGamePanelOpenClose -= HandleOnGamePanelOpenClose;
        GameController.OnCancelGameStarted -= HandleOnCancelGameStarted;
        GameController.OnFriendsMatchStarted -= HandleOnFriendsMatchStarted;
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
    }

    private void HandleOnGamePanelOpenClose(bool isAnyGamePanelOpen)
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists())
                army.ShowHideSwarmUI(isAnyGamePanelOpen);
        }
    }

    private void HandleOnCancelGameStarted() => FrezzeSwarms(true);

    private void HandleOnFriendsMatchStarted() => FrezzeSwarms(false);

    private void HandleOnLiveMissionStarted(LiveMissionData mission) => UpdateActiveSkills(mission.LiveMissionType);

    /// <summary>
    /// Whoever won, None replaces the type that the start of the mission had set.
    /// </summary>
    private void HandleOnLiveMissionFinished(string winnerName, int winnerID) =>
        UpdateActiveSkills(LiveMissionType.None);
}
