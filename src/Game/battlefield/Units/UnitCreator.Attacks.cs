/*
 * Creates the objects of attacks on the network. The public methods for attacks pack their
 * arguments into an array of values, and CreateAttack passes it on with the template, either for
 * the room or as the local client's own object. Zones laid on the ground get a fixed height, while
 * the dragons' zones keep the position they are given. Free soldiers take another path: they are
 * made from a local template and never reach the network.
 */
namespace Marchwyn.Battlefield;

// The networked objects of skills and of the bomb. Their components read the values back by position and type.
public sealed partial class UnitCreator
{
    public const string RangeAttackTargetZonePref = "RangeAttackTargetZone";
    public const string HeroRangeAttackTargetZonePref = "HeroRangeAttackTargetZone";
    public const string TeleporterAttackTargetZonePref = "TeleporterAttackTargetZone";
    public const string PowerUpBombImpactZonePref = "PowerUpBombImpactZone";
    public const string PoisonCloudPref = "PoisonCloudZone";
    public const string DragonAttackTargetZonePref = "DragonAttackTargetZone";
    public const string EpicDragonAttackTargetZonePref = "EpicDragonAttackTargetZone";
    public const string EpicSplitEnergyBulletPref = "EpicSplitEnergyBullet";
    public const string TerrorGoatPref = "TerrorGoat";

    private const float ZoneHeight = 0.05f;

    /// <summary>
    /// Types count as much as order here: the upgrade state stays a byte, while the direction is
    /// sent as an int. A change to either needs the same change in the component that reads the
    /// values.
    /// </summary>
    public void CreateRangeAttackTargetZone(
        Vector3 pos,
        int damage,
        float size,
        float delay,
        byte rangeAttackUpgradeState,
        int groupID,
        Enums.Direction direction
    ) =>
        CreateAttack(
            RangeAttackTargetZonePref,
            OnGround(pos),
            groupID,
            [damage, size, delay, rangeAttackUpgradeState, groupID, (int)direction]
        );

    /// <summary>
    /// The extra flag moves the group ID to index 5, where the plain range zone has it at index 4.
    /// The direction still comes last and is fixed to Up, because callers can't choose one.
    /// </summary>
    public void CreateHeroRangeAttackTargetZone(
        Vector3 pos,
        int damage,
        float size,
        float delay,
        Enums.EffectType effectType,
        bool isFullUpgraded,
        int groupId
    ) =>
        CreateAttack(
            HeroRangeAttackTargetZonePref,
            OnGround(pos),
            groupId,
            [damage, size, delay, (byte)effectType, isFullUpgraded, groupId, (int)Enums.Direction.Up]
        );

    public void CreateTeleporterAttackTargetZone(Vector3 pos, int damage, float size, float delay, int groupID) =>
        CreateAttack(TeleporterAttackTargetZonePref, OnGround(pos), groupID, [damage, size, delay, groupID]);

    public void CreateBombImpactZone(Vector3 pos, int damage, float impactRadius, float timeTillArmed, int groupID) =>
        CreateAttack(PowerUpBombImpactZonePref, OnGround(pos), groupID, [damage, impactRadius, timeTillArmed, groupID]);

    public void CreatePoisonCloudZone(
        Vector3 pos,
        int poisonDamage,
        float lifetime,
        float radius,
        float timeToActivate,
        int groupID
    ) =>
        CreateAttack(
            PoisonCloudPref,
            OnGround(pos),
            groupID,
            [poisonDamage, lifetime, radius, timeToActivate, groupID]
        );

    /// <summary>
    /// The last value tells the two dragons apart: false here, true for the epic one. The other
    /// four values have the same layout in both, so change them together.
    /// </summary>
    public void CreateDragonAttackTargetZone(Vector3 pos, Vector3 direction, int damage, float speed, int groupID) =>
        CreateAttack(DragonAttackTargetZonePref, pos, groupID, [direction, damage, speed, groupID, false]);

    public void CreateEpicDragonAttackTargetZone(
        Vector3 pos,
        Vector3 direction,
        int damage,
        float speed,
        int groupID
    ) => CreateAttack(EpicDragonAttackTargetZonePref, pos, groupID, [direction, damage, speed, groupID, true]);

    /// <summary>
    /// The scale factor is read from this client's balancing and sent along, so the receivers
    /// needn't look it up. The damage comes after the group ID here, not before it as in the zones.
    /// </summary>
    public void CreateEpicSplitEnergyBullet(
        Vector3 pos,
        Vector3 direction,
        int duration,
        float speed,
        int groupID,
        int damage
    ) =>
        CreateAttack(
            EpicSplitEnergyBulletPref,
            OnGround(pos),
            groupID,
            [direction, duration, speed, Balancing.Instance.EpicSplitEnergyBallScaleFactor, groupID, damage]
        );

    /// <summary>
    /// Placed at the origin, so the group ID is all that the object learns about its army.
    /// </summary>
    public void CreateTerrorGoat(int swarmGroupId) =>
        CreateAttack(TerrorGoatPref, Vector3.Zero, swarmGroupId, [swarmGroupId]);

    /// <summary>Creates a free soldier on this client only.</summary>
    public void CreateFreeBoid(Vector3 position) => Templates.Create("FreeBoid", position, parent: Object);

    /// <summary>
    /// Replaces the height instead of adding to it: a position with Y = 3 ends up at 0.05.
    /// </summary>
    private static Vector3 OnGround(Vector3 position) => position with { Y = ZoneHeight };

    /// <summary>A bot's objects belong to the room, as the bot does, so that they outlast a change of master.</summary>
    private static void CreateAttack(string template, Vector3 position, int armyId, object?[] values)
    {
        // the armies fight on for a moment after the room was left
        if (!Multiplayer.Client.IsInRoom)
            return;
        // An ID without an army takes the second branch, as a player's army does.
        if (SwarmsController.Instance.GetSwarmGroupByID(armyId) is { } army && !army.IsPlayerGroup())
            Multiplayer.CreateForRoom(template, position, Quaternion.Identity, values);
        else
            Multiplayer.Create(template, position, Quaternion.Identity, values);
    }
}
