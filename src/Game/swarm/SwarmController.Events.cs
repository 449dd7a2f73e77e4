/*
 * Lets other code follow what happens to swarms without holding a reference to one. The events are
 * static, so a handler hears of other swarms too and has to compare the swarm or group id itself,
 * and it stays subscribed, keeping its object alive, until it is removed. Handlers run inside the
 * method that raises the event, so some run before the soldiers are taken off and some after, and
 * an exception in one cuts that method short.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>
/// The events of all swarms. An owner id is an actor number, which for a bot's swarm is the master's.
/// </summary>
public sealed partial class SwarmController
{
    public delegate void OnSwarmIsSpawnedHandler();

    /// <summary>A swarm of the local player has been activated.</summary>
    public static event OnSwarmIsSpawnedHandler? OnSwarmIsSpawned;

    public delegate void OnSwarmSplittedHandler(SwarmController swarm, int shockWaveScale);

    public static event OnSwarmSplittedHandler? OnSwarmSplit;

    public delegate void OnPlayerSwarmBoidCountChangedHandler(SwarmController swarm);

    [PublicAPI]
    public static event OnPlayerSwarmBoidCountChangedHandler? OnPlayerSwarmBoidCountChanged;

    public delegate void OnSwarmCreatedHandler(SwarmController swarm, UnitValues unitValues);

    public static event OnSwarmCreatedHandler? OnSwarmCreated;

    public delegate void OnShowHideSwarmHandler(SwarmController swarm, bool isHidden);

    public static event OnShowHideSwarmHandler? OnShowHideSwarm;

    public delegate void OnSwarmBecameHiddenByTreesHandler(int groupId, Vector3 position);

    public static event OnSwarmBecameHiddenByTreesHandler? OnSwarmBecameHiddenByTrees;

    public delegate void OnSwarmExitHiddenByTreesHandler(int ownerId, Vector3 position);

    [PublicAPI]
    public static event OnSwarmExitHiddenByTreesHandler? OnSwarmExitHiddenByTrees;

    public delegate void OnSwarmPickedUpMercenariesHandler(int groupId, Vector3 position);

    public static event OnSwarmPickedUpMercenariesHandler? OnSwarmPickedUpMercenaries;

    /// <summary>
    /// On arrival this is raised only if the army consists of a single swarm.
    /// </summary>
    public delegate void OnWholeSwarmGroupStoppedHandler(int groupId);

    public static event OnWholeSwarmGroupStoppedHandler? OnWholeSwarmGroupStopped;

    /// <summary>
    /// GetSlowedDown raises this with true at each hit, so true can come again before the false
    /// that marks the end.
    /// </summary>
    public delegate void OnSlowDownHandler(SwarmController swarm, bool slowDown);

    public static event OnSlowDownHandler? OnSlowDown;

    public delegate void OnInvincibleSwarmHandler(SwarmController swarm, bool isInvicible);

    public static event OnInvincibleSwarmHandler? OnInvincibleSwarm;

    public delegate void OnPowerStarSwarmHandler(SwarmController swarm, bool isPowerStarActivated);

    public static event OnPowerStarSwarmHandler? OnPowerStarSwarm;

    public delegate void OnSwarmDestroyedHandler(int swarmId, Vector3 position);

    public static event OnSwarmDestroyedHandler? OnSwarmDestroyed;

    public delegate void OnSwarmStrengthChangedHandler(int groupId, bool increased, int newStrength);

    public static event OnSwarmStrengthChangedHandler? OnSwarmStrengthChanged;

    public delegate void OnSwarmLeveledHandler(int groupId, bool grow);

    public static event OnSwarmLeveledHandler? OnSwarmLeveled;

    public delegate void OnSwarmShieldStatesChangedHandler(int groupId, bool[] shieldStates);

    public static event OnSwarmShieldStatesChangedHandler? OnSwarmShieldStatesChanged;

    /// <summary>
    /// HitByAttack raises this whatever the hit type, if the local player's army attacked and no
    /// shield took the hit. The soldiers are still there at that moment.
    /// </summary>
    public delegate void OnSwarmHitByRangeAttackHandler(SwarmController swarm, int damage);

    public static event OnSwarmHitByRangeAttackHandler? OnSwarmHitByRangeAttack;

    public delegate void OnSwarmHitByDragonHandler(int victimGroupId, int attackerGroupId);

    public static event OnSwarmHitByDragonHandler? OnSwarmHitByDragon;

    public delegate void OnSwarmHitByEnergyBulletHandler(int victimGroupId, int attackerGroupId);

    public static event OnSwarmHitByEnergyBulletHandler? OnSwarmHitByEnergyBullet;

    public delegate void OnSwarmHitBySwordHandler(int groupId);

    public static event OnSwarmHitBySwordHandler? OnSwarmHitBySword;

    /// <summary>
    /// The attacker comes first here, but the victim in the dragon and energy bullet events. All
    /// are plain ints, so a mix-up compiles. It is raised before the shields are tried, so an
    /// absorbed hit can raise it too.
    /// </summary>
    public delegate void OnSwarmHitByTerrorGoatHandler(int attackerGroupId, int victimGroupId);

    public static event OnSwarmHitByTerrorGoatHandler? OnSwarmHitByTerrorGoat;

    public delegate void OnSwarmWinFightHandler(int groupId);

    public static event OnSwarmWinFightHandler? OnSwarmWinFight;

    /// <summary>
    /// Only for a player's swarm in a Direct fight; other kinds of fight raise OnSwarmHitBySword
    /// instead, and that for bots too.
    /// </summary>
    public delegate void OnSwarmLooseFightHandler(int groupId);

    public static event OnSwarmLooseFightHandler? OnSwarmLooseFight;

    public delegate void OnEnergyBulletSpawnedHandler();

    public static event OnEnergyBulletSpawnedHandler? OnEnergyBulletSpawned;

    /// <summary>
    /// Raised after the damage was applied. The damage is not capped by the soldiers there were: a
    /// hit of 30 on 12 soldiers reports 30.
    /// </summary>
    public delegate void OnSwarmDealedSkillDamageHandler(
        SwarmGroupController? attacker,
        SwarmGroupController victim,
        int damageReceived
    );

    public static event OnSwarmDealedSkillDamageHandler? OnSwarmReceivedSkillDamage;
}
