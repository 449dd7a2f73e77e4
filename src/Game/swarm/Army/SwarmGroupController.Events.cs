/*
 * Declares the signals by which armies tell the rest of the game about damage, deaths, size,
 * movement, skills and emojis. Nearly all are static, so one subscription hears all armies, and a
 * handler tells them apart by the group id or swarm where one is passed. A listener has to
 * unsubscribe when it ends, since a static event keeps it referenced. The two instance events at
 * the end have to be subscribed to on each army.
 */
namespace Marchwyn.SwarmLogic;

// "isMine" says whether this client owns the army: on the master that includes the bots.
public sealed partial class SwarmGroupController
{
    public delegate void OnSwarmReceiveDamageHandler(SwarmController swarm, SwarmController otherSwarm, int damage);

    /// <summary>
    /// ReportToLocalPlayer raises it with the loser first and the winner second, for a human
    /// player's swarm that this client owns.
    /// </summary>
    public static event OnSwarmReceiveDamageHandler? OnSwarmReceiveDamage;

    public delegate void OnSwarmDealDamageHandler(SwarmController swarm, SwarmController otherSwarm, int damage);

    /// <summary>
    /// Here the winner comes first. One fight can raise this and the event for received damage, as
    /// the two sides are checked separately.
    /// </summary>
    public static event OnSwarmDealDamageHandler? OnSwarmDealDamage;

    public delegate void OnSwarmDeactivateHandler(SwarmController swarm);

    [PublicAPI]
    public static event OnSwarmDeactivateHandler? OnSwarmDeactivate;

    public delegate void OnPlayerKilledHandler(
        int victimGroupId,
        int killerGroupId,
        bool isVictimHuman,
        SwarmController.HitByType hitByType
    );

    public static event OnPlayerKilledHandler? OnPlayerKilled;

    public delegate void OnClearedForMissionHandler(int groupId);

    /// <summary>A live mission has taken the army off the field, which is no death.</summary>
    public static event OnClearedForMissionHandler? OnClearedForMission;

    public delegate void OnSwarmGroupSizeChangedHandler(int oldBoidCount, int newBoidCount);

    [PublicAPI]
    public static event OnSwarmGroupSizeChangedHandler? OnSwarmGroupSizeChanged;

    public delegate void OnPlayerSwarmGroupSizeChangedHandler(int groupId, int newBoidCount, Color groupColor);

    public static event OnPlayerSwarmGroupSizeChangedHandler? OnPlayerSwarmGroupSizeChanged;

    public delegate void OnHeroSkillUsedHandler(Hero hero, Vector3 position);

    /// <summary>
    /// Raised once for each use, when the skill takes effect: aiming and leading the goat don't count. All clients hear
    /// it, except for the poison cloud, which only its owner's client starts.
    /// </summary>
    public static event OnHeroSkillUsedHandler? OnHeroSkillUsed;

    public delegate void OnNewSwarmGroupMoveOrderHandler(int groupId, Vector3 targetPoint);

    public static event OnNewSwarmGroupMoveOrderHandler? OnNewSwarmGroupMoveOrder;

    public delegate void OnSwarmCenterUpdatedHandler(int groupId, Vector3 center);

    /// <summary>
    /// FixedStep raises it for each army in every fixed step, so handlers should stay cheap.
    /// </summary>
    public static event OnSwarmCenterUpdatedHandler? OnSwarmCenterUpdated;

    public delegate void OnGroupSplitEndedHandler(int groupId);

    public static event OnGroupSplitEndedHandler? OnGroupSplitEnded;

    public delegate void OnShowHideGroupHandler(int groupId, bool isMine, bool isHuman, bool isWholeArmyHidden);

    public static event OnShowHideGroupHandler? OnShowHideGroup;

    public delegate void OnFocusOnDeathPositionHandler(bool isFocused);

    /// <summary>
    /// Mourn passes true when the camera goes to the place of death and false once it has turned to
    /// the killer. No army is named.
    /// </summary>
    public static event OnFocusOnDeathPositionHandler? OnFocusOnDeathPosition;

    public delegate void OnSwarmGroupStrengthChangedHandler(int newStrength, int groupId, bool isMine, bool isHuman);

    public static event OnSwarmGroupStrengthChangedHandler? OnSwarmGroupStrengthChanged;

    public delegate void OnEmojiRequestedHandler(
        int actorId,
        int emojiId,
        int groupId,
        string playerName,
        bool isHuman
    );

    public static event OnEmojiRequestedHandler? OnEmojiRequested;

    public delegate void OnGoldenGoatCollisionDetectedHandler(int goldenGoatGroupId, int attackerGroupId);

    /// <summary>
    /// Raised in place of damage: a hit on the golden goat only reports who touched whom.
    /// </summary>
    public static event OnGoldenGoatCollisionDetectedHandler? OnGoldenGoatCollisionDetected;

    public delegate void OnSwarmWonFightHandler(SwarmController winnerSwarm, int damageDealed);

    /// <summary>
    /// Unlike OnSwarmDealDamage it isn't limited to the local player's swarms. The damage is what
    /// the fight really took.
    /// </summary>
    public static event OnSwarmWonFightHandler? OnSwarmWonFight;

    public delegate void OnBorderCollisionDetectedHandler(Vector3 borderNormal);

    public delegate void OnEnteredRangeAttackZoneHandler();

    // per army, for its bot's perception
    public event OnBorderCollisionDetectedHandler? OnBorderCollisionDetected;
    public event OnEnteredRangeAttackZoneHandler? OnEnteredRangeAttackZone;
}
