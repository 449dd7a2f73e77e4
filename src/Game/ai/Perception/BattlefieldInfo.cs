/*
 * Holds the map's conquerable objects in lists and picks the nearest one that an army can use.
 * Created publishes the instance, then Started fills the lists and attaches the live mission
 * handlers, so queries made earlier may find empty lists. Searches for camps and shrines share
 * GetClosest, which leaves the choice of valid targets to IsConquerObjectOccupied, and that in
 * turn asks the army's AiVision about enemy strength. Live missions switch the camp indicators and
 * can reset the cool-downs.
 */
namespace Marchwyn.AI;

using Marchwyn.ConquerObject;

/// <summary>The bots' knowledge of the map beyond their sight range: camps, shrines and coins.</summary>
public sealed partial class BattlefieldInfo : Component
{
    /// <summary>A camp with less cool-down left than this is a valid target.</summary>
    private const float MaxCooldownWaitSeconds = 10;

    /// <summary>
    /// Unset until Created has run; an instance created later replaces the earlier one.
    /// </summary>
    public static BattlefieldInfo Instance { get; private set; }

    public List<MercenaryCamp> MercenaryCamps { get; set; } = [];

    public List<PowerUp> Shrines { get; private set; } = [];
    public List<CollectableGold> Coins { get; private set; } = [];

    /// <summary>
    /// Hands out the list itself, so a caller's changes to it affect the searches here.
    /// </summary>
    public List<MercenaryCamp> GetAllCamps() => MercenaryCamps;

    public int[] GetMercenaryCampNetworkViewIDs() =>
        [.. MercenaryCamps.Select(static camp => camp.Object.GetRequired<NetworkView>().ViewId)];

    /// <summary>Whether the object is unavailable to the army: cooling down, or held by a stronger enemy.</summary>
    public static bool IsConquerObjectOccupied(
        ConquerObject? conquerObject,
        SwarmGroupController? mySwarmGroupController
    )
    {
        if (!conquerObject.Exists())
            return true;
        // An open object is available whoever stands in its zone; strength is not compared.
        if (conquerObject.ConquerState == ConquerState.Open)
            return false;
        if (conquerObject.ConquerState == ConquerState.CoolDown)
        {
            // With 10 seconds or more left, the object is occupied for any army. With 4 seconds
            // left, it is available unless a stronger enemy stands in the zone.
            if (conquerObject.GetTimeLeftInCooldown() >= MaxCooldownWaitSeconds)
                return true;
            if (mySwarmGroupController is null)
                return false;
        }
        else if (conquerObject.GetCurrentOwnerId() == mySwarmGroupController?.GetGroupID())
            return false;
        // Without an army, only an object that is neither open nor cooling down gets here, and it
        // counts as occupied. Otherwise strength alone decides, since the bot may be far from the
        // zone. An empty zone, or an army without AiVision, leaves the object available.
        return mySwarmGroupController is null
            || mySwarmGroupController
                .AiVision.OrNull()
                ?.IsEnemySwarmDangerous(conquerObject.GetBiggestSwarmInZone(), true) == true;
    }

    /// <summary>The nearest camp that this army could conquer; none for a golden goat.</summary>
    public MercenaryCamp? GetClosestMercenaryCamp(
        Vector3 requesterPosition,
        SwarmGroupController? mySwarmGroupController
    ) => GetClosest(MercenaryCamps, requesterPosition, mySwarmGroupController);

    public PowerUp? GetClosestShrine(SwarmGroupController army) => GetClosest(Shrines, army.GetGroupCenter(), army);

    /// <summary>
    /// Acts on the first camp with this id; an unknown id does nothing.
    /// </summary>
    public void SetMercenaryCampIndicatorActivity(int networkViewID, bool setToActive) =>
        MercenaryCamps
            .Find(camp => camp.Object.GetRequired<NetworkView>().ViewId == networkViewID)
            ?.SetIndicatorActivity(setToActive);

    public void ResetMercenaryCampCooldowns()
    {
        foreach (var camp in MercenaryCamps)
            camp.Reset();
    }

    protected override void Created() => Instance = this;

    protected override void Started()
    {
        // Camps assigned beforehand are kept, and the scene is searched only when there are none.
        if (MercenaryCamps.Count == 0)
            FindCamps();
        // Both lists are filled once here, inactive objects included; this class doesn't refresh
        // them.
        Shrines = FindInArena<PowerUp>();
        Coins = FindInArena<CollectableGold>();
        LiveMissionController.OnLiveMissionStarted += HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished += HandleOnLiveMissionFinished;
    }

    protected override void Disabled()
    {
        LiveMissionController.OnLiveMissionStarted -= HandleOnLiveMissionStarted;
        LiveMissionController.OnLiveMissionFinished -= HandleOnLiveMissionFinished;
    }

    /// <summary>
    /// Null when the list is empty or everything in it is occupied. A null army is allowed and
    /// skips the golden goat test.
    /// </summary>
    private static T? GetClosest<T>(List<T> candidates, Vector3 position, SwarmGroupController? army)
        where T : ConquerObject
    {
        if (army is { IsGoldenGoat: true })
            return null;
        T? closest = null;
        float minDistance = float.PositiveInfinity;
        foreach (var candidate in candidates)
        {
            if (IsConquerObjectOccupied(candidate, army))
                continue;
            // Squared distances give the same order without a square root. The strict comparison
            // keeps the earlier candidate on a tie.
            float distance = Vector3.DistanceSquared(candidate.Object.Position, position);
            if (distance < minDistance)
                (closest, minDistance) = (candidate, distance);
        }
        return closest;
    }

    private List<T> FindInArena<T>()
        where T : Component =>
        [.. Object.Scene!.Roots.SelectMany(static root => root.GetAllInChildren<T>(includeInactive: true))]; // a started component is in a scene

    private void FindCamps()
    {
        DebugController.LogWarning("MercenaryCamps are not assigned to variable 'Mercenary Camps' of BattleFieldInfo!");
        // The tag may sit on the camp's own object or on a parent of it, so both are tried. OfType
        // drops the nulls of tagged objects that have no camp.
        MercenaryCamps.AddRange(
            Scenes
                .FindAllByTag("MercenaryCamp")
                .Select(static sceneObject =>
                    sceneObject.Get<MercenaryCamp>() ?? sceneObject.GetInChildren<MercenaryCamp>()
                )
                .OfType<MercenaryCamp>()
        );
        if (MercenaryCamps.Count == 0)
            DebugController.LogWarning(
                "There is no mercenary camp in this scene, so bots won't know any:"
                    + " assign them to BattleFieldInfo, or tag them 'MercenaryCamp'!"
            );
    }

    private void HandleOnLiveMissionStarted(LiveMissionData mission)
    {
        // A mission about something else hides the indicators and leaves the cool-downs running.
        bool isAboutCamps = LiveMissionController.Instance.Rules.IsAboutCamps;
        ShowCamps(isAboutCamps);
        if (isAboutCamps)
            ResetMercenaryCampCooldowns();
    }

    private void HandleOnLiveMissionFinished(string winnerName, int winnerID) => ShowCamps(false);

    private void ShowCamps(bool show)
    {
        foreach (int id in GetMercenaryCampNetworkViewIDs())
            SetMercenaryCampIndicatorActivity(id, show);
    }
}
