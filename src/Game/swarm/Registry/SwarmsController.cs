/*
 * Keeps the list of armies in the match and finds armies and swarms in it by id, which the contact
 * code relies on to send fights to the right army. Armies enter through AddGroup and leave through
 * RemoveGroup, and both raise the activation event once the list has changed. While enabled, the
 * registry listens to game, panel and mission events and passes them on by looping over the list.
 * A listed army may already be destroyed, so these loops test each entry before using it.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>The registry of all armies in the match.</summary>
public sealed partial class SwarmsController : Component
{
    public delegate void OnPlayerSwarmSpawnHandler();

    [PublicAPI]
    public static event OnPlayerSwarmSpawnHandler? OnPlayerSwarmSpawn;

    public delegate void OnEnemyArmyCollisionHandler(
        SwarmController swarm1,
        SwarmController swarm2,
        Vector3 contactPoint
    );

    /// <summary>
    /// ShowClash raises it even when the contact point is off screen; only the visual effect
    /// depends on that.
    /// </summary>
    public static event OnEnemyArmyCollisionHandler? OnEnemyArmyCollision;

    public delegate void OnSwarmGroupActivationChangedHandler(int groupId, bool active);

    public static event OnSwarmGroupActivationChangedHandler? OnSwarmGroupActivationChanged;

    public delegate void OnPlayerSwarmHitCriticalHandler(float delay);

    /// <summary>Keeps no handlers: no hit is critical yet.</summary>
    public static event OnPlayerSwarmHitCriticalHandler? OnPlayerSwarmHitCritical
    {
        add { }
        remove { }
    }

    /// <summary>A mission's winner cheers after the horn, when a golden goat has become an army again.</summary>
    private const float CheerDelaySeconds = 0.5f;

    /// <summary>
    /// The count must exceed this, so it takes a third visit within the memory span to turn
    /// HasFleetingGuests on.
    /// </summary>
    private const int MaxFleetingGuests = 2;
    private const float FleetingVisitSeconds = 10;
    private const float FleetingGuestMemorySeconds = 60;

    /// <summary>
    /// Shared by all reads of PlayerSwarms without a player army, so it must stay empty: a swarm
    /// added here would then count as the player's.
    /// </summary>
    private static readonly List<SwarmController> NoSwarms = [];

    private readonly List<SwarmGroupController> swarmGroups = [];

    // when they left
    private readonly List<float> fleetingGuests = [];

    /// <summary>
    /// RemoveGroup doesn't clear this, so it can outlive the army; read it through OrNull.
    /// </summary>
    private SwarmGroupController? playerSwarmGroup;
    /// <summary>
    /// Carries the winner's id to CheerForMission, because CallLater is given just a method name
    /// and a delay.
    /// </summary>
    private int missionWinner;

    public static SwarmsController Instance { get; private set; }

    /// <summary>The army that won last; it is credited with the next death.</summary>
    public int LastWinningSwarmGroup { get; set; }
    public bool ShowFightDamageFeedback { get; set; }

    /// <summary>Several players have come, struck and gone in the last minute.</summary>
    internal bool HasFleetingGuests =>
        fleetingGuests.Count(static time => Time.Now - time < FleetingGuestMemorySeconds) > MaxFleetingGuests;

    private List<SwarmController> PlayerSwarms => playerSwarmGroup.OrNull()?.GetSwarms() ?? NoSwarms;

    public void AddGroup(SwarmGroupController army)
    {
        // Duplicates aren't checked: an army added twice would be looped over twice, and one
        // RemoveGroup would leave an entry behind.
        swarmGroups.Add(army);
        OnSwarmGroupActivationChanged?.Invoke(army.GetGroupID(), true);
    }

    public void RemoveGroup(SwarmGroupController army)
    {
        swarmGroups.Remove(army);
        // An army known since second 100 that has struck at once counts if it leaves at 108, but
        // not at 110.
        if (army.HasStruckAtOnce && Time.Now - army.KnownSince < FleetingVisitSeconds)
            fleetingGuests.Add(Time.Now);
        OnSwarmGroupActivationChanged?.Invoke(army.GetGroupID(), false);
    }

    public void SetPlayerGroup(SwarmGroupController army)
    {
        playerSwarmGroup = army;
        // Without a network view or an owner the army is still stored, but no spawn is announced.
        if (army.Get<NetworkView>()?.Owner is { IsLocal: true })
            OnPlayerSwarmSpawn?.Invoke();
    }

    /// <summary>The list itself, not a copy; callers must not change it.</summary>
    public List<SwarmGroupController> GetAllSwarmGroups() => swarmGroups;

    /// <summary>
    /// Returns null once the army has left or been destroyed, so callers must expect that even for
    /// an id that was valid before.
    /// </summary>
    public SwarmGroupController? GetSwarmGroupByID(int groupId)
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists() && army.GetGroupID() == groupId)
                return army;
        }
        return null;
    }

    [PublicAPI]
    public SwarmGroupController? GetGroupByID(int groupId) => GetSwarmGroupByID(groupId);

    /// <summary>Finds an active swarm.</summary>
    public SwarmController? GetSwarmControllerOfSwarmId(int swarmId)
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists() && army.GetSwarms().FindById(swarmId) is { } swarm)
                return swarm;
        }
        return null;
    }

    [PublicAPI]
    public int GetPlayerSwarmDimension() => PlayerSwarms.CountSoldiers();

    /// <summary>
    /// Without a player army this gives the world origin, which callers can't tell from an army
    /// standing there.
    /// </summary>
    public Vector3 GetPlayerSwarmCenterPosition() => playerSwarmGroup.OrNull()?.GetGroupCenter() ?? Vector3.Zero;

    [PublicAPI]
    public int GetPlayerSwarmCount() => PlayerSwarms.Count;

    /// <summary>The largest distance of one of the player's swarms from his army's centre.</summary>
    [PublicAPI]
    public float GetBiggestSwarmOffset()
    {
        var center = GetPlayerSwarmCenterPosition();
        // Starting at 0 makes the result 0 when the player has no swarms; offsets of 3 and 8 give
        // 8.
        float maxDistance = 0;
        foreach (var swarm in PlayerSwarms)
            maxDistance = Math.Max(maxDistance, Vector3.Distance(swarm.GetSwarmPosition(), center));
        return maxDistance;
    }

    /// <summary>Stops all swarms, or lets them move again.</summary>
    public void FrezzeSwarms(bool isFreezed)
    {
        foreach (var army in swarmGroups)
        {
            if (!army.Exists())
                continue;
            foreach (var swarm in army.GetSwarms())
            {
                swarm.CanMoveSwarm = !isFreezed;
                // Set on release as well as on stopping; only CanMoveSwarm depends on the flag.
                swarm.SetAnimationToBoids(SwarmController.SwarmAnimation.Idle, Vector3.UnitY);
            }
        }
    }

    public void DeactivateSwarmsLogicForTutorial()
    {
        FrezzeSwarms(true);
        foreach (var army in swarmGroups)
            army.OrNull()?.AiVision.OrNull()?.DisableAi();
    }

    public void ActivateSwarmsForTutorialLogic()
    {
        FrezzeSwarms(false);
        foreach (var army in swarmGroups)
        {
            // DeactivateSwarmsLogicForTutorial switches the AI off for the player's army too, but
            // only the others get it back here.
            if (army.Exists() && !army.IsPlayerGroup())
                army.AiVision.OrNull()?.EnableAi();
        }
    }

    /// <summary>Recolours the other armies after the player's strength has changed.</summary>
    public void UpdateBotSwarms()
    {
        foreach (var army in swarmGroups)
        {
            if (army.Exists() && !army.IsMine())
                army.UpdateGroupSwarms();
        }
    }

    /// <summary>
    /// Called with the mission's type at its start and with None at its end, so None has to bring
    /// back the normal skills.
    /// </summary>
    public void UpdateActiveSkills(LiveMissionType liveMissionType)
    {
        foreach (var army in swarmGroups)
        {
            army.OrNull()?.UpdateActiveSkills(liveMissionType);
            // a mission may shorten cooldowns
            army.OrNull()?.SkillUses.Clear();
        }
    }

    protected override void Created() => Instance = this;

    protected override void Enabled()
    {
        // Armies added before this point are dropped without an activation event, so they must
        // register after the registry is enabled.
        swarmGroups.Clear();
        GUIController.OnGamePanelOpenClose += HandleOnGamePanelOpenClose;
        GameController.OnCancelGameStarted += HandleOnCancelGameStarted;
        GameController.OnFriendsMatchStarted += HandleOnFriendsMatchStarted;
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
    }

    protected override void Disabled()
    {
        // These events are static and would keep the handlers alive: each subscription in Enabled
        // needs its counterpart here, or enabling again would run handlers twice.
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

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID)
    {
        UpdateActiveSkills(LiveMissionType.None);
        missionWinner = winnerID;
        CallLater(nameof(CheerForMission), CheerDelaySeconds);
    }

    /// <summary>
    /// The army is looked up only after the delay, so a winner that has left by then is skipped.
    /// </summary>
    private void CheerForMission() => GetSwarmGroupByID(missionWinner)?.Cheer(alsoRunning: true);
}
