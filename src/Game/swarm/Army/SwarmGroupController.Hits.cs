/*
 * Carries skill hits, stuns, gains, points and goat collisions from the master to all clients.
 * Each Send method makes a remote call on this army's view, and the Request method of the matching
 * name applies it on the receiving client. Swarms travel as ids and are looked up again on
 * arrival, as they may be gone by then. A swarm that is the golden goat takes no damage: its hits
 * become a collision event. Several handlers first ask NetworkSwarmGroup.Overrule and do nothing
 * if it returns true.
 */
namespace Marchwyn.SwarmLogic;

using System.ComponentModel.DataAnnotations;
using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>Skill hits: the master sends them, every client applies them.</summary>
public sealed partial class SwarmGroupController
{
    /// <summary>No swarm can have more soldiers than a package can count.</summary>
    private const int MaxDamage = ushort.MaxValue;

    /// <summary>A skill hit on a swarm of this army.</summary>
    public void SendHitByAttack(int losingSwarmId, int attackingGroupId, int damage, HitByType hitByType)
    {
        // The other clients may run the same hit code, but their calls end here, so a hit isn't
        // sent once per client.
        if (!Multiplayer.Client.IsMaster)
            return;
        if (SwarmsController.Instance.GetSwarmControllerOfSwarmId(losingSwarmId) is not { } swarm)
            DebugController.LogError($"Game is broken Swarm: {losingSwarmId} was null");
        else if (swarm.IsGoldenGoat)
            SendGoldenGoatCollision(swarm.GetGroupId(), attackingGroupId);
        else
            view.Call(
                nameof(RequestHitByAttack),
                CallTarget.All,
                losingSwarmId,
                attackingGroupId,
                damage,
                (int)hitByType
            );
    }

    /// <summary>
    /// Only the stun itself travels this way. Damage needs a call of its own.
    /// </summary>
    public void SendStunnedSwarm(int swarmId, int attackingGroupId, HitByType hitByType)
    {
        if (Multiplayer.Client.IsMaster)
            view.Call(nameof(RequestStunnedSwarm), CallTarget.All, swarmId, attackingGroupId, (int)hitByType);
    }

    /// <summary>This army's attack has hit: it gains as many soldiers as the damage.</summary>
    public void SendAttackSuccess(int attackingGroupId, int damage, HitByType hitByType)
    {
        if (Multiplayer.Client.IsMaster)
            view.Call(nameof(RequestSendAttackSuccess), CallTarget.All, attackingGroupId, damage, (int)hitByType);
    }

    /// <summary>
    /// The points for this army's attack. Its owner books them, as he does those for the gained soldiers: scores travel
    /// as totals, so of two reports from different clients only the larger would count.
    /// </summary>
    public void SendAttackScore(int points, LeaderboardController.PointIncreaseSource source)
    {
        // Points are capped to the upper end of the receiver's Range attribute: 70000 goes out as
        // 65535.
        if (Multiplayer.Client.IsMaster)
            view.Call(nameof(RequestAttackScore), CallTarget.All, Math.Min(points, MaxDamage), (int)source);
    }

    /// <summary>
    /// Can be called from code that runs on all clients, as the master alone sends. The army it is
    /// called on only lends its view, since both parties are named by id.
    /// </summary>
    public void SendGoldenGoatCollision(int goldenGoatGroupId, int attackingGroupId)
    {
        if (Multiplayer.Client.IsMaster)
            view.Call(nameof(RequestGoldenGoatCollision), CallTarget.All, goldenGoatGroupId, attackingGroupId);
    }

    /// <summary>A terror goat has run into a swarm of this army.</summary>
    public void SendHitByTerrorGoat(
        SwarmGroupController terrorGoatGroup,
        Vector3 collisionPoint,
        int swarmId,
        float damage
    ) =>
        view.Call(
            nameof(RequestHitByTerrorGoat),
            CallTarget.All,
            swarmId,
            terrorGoatGroup.GetGroupID(),
            collisionPoint,
            (int)damage,
            (int)(Balancing.Instance.HeroTerrorGoatEnergyDamage * damage)
        );

    /// <summary>
    /// Runs on each client for the army that was hit. It does nothing if the swarm has left this
    /// army's active list in the meantime.
    /// </summary>
    [RemoteCall(From = Sender.Master)]
    private void RequestHitByAttack(
        int losingSwarmId,
        int attackingGroupId,
        [Range(0, MaxDamage)] int damage,
        [EnumDataType(typeof(HitByType))] int hitByType,
        MessageInfo info
    )
    {
        if (NetworkSwarmGroup.Overrule(info) || FindSwarm(losingSwarmId) is not { } swarm)
            return;
        // Teleporter and terror goat hits have handlers of their own, which take no hit type. The
        // rest share HitByAttack and pass the type on.
        if ((HitByType)hitByType == HitByType.Teleporter)
            swarm.HitByTeleporterAttack(attackingGroupId, damage);
        else if ((HitByType)hitByType == HitByType.TerrorGoat)
            swarm.HitByTerrorGoatBomb(attackingGroupId, damage);
        else
            swarm.HitByAttack(attackingGroupId, damage, (HitByType)hitByType);
    }

    /// <summary>
    /// A swarm that is no longer active is skipped without a message.
    /// </summary>
    [RemoteCall(From = Sender.Master)]
    private void RequestStunnedSwarm(
        int swarmId,
        int attackingGroupId,
        [EnumDataType(typeof(HitByType))] int hitByType
    ) => FindSwarm(swarmId)?.GetSlowedDown();

    [RemoteCall(From = Sender.Master)]
    private void RequestSendAttackSuccess(
        int attackingGroupId,
        [Range(0, MaxDamage)] int damage,
        [EnumDataType(typeof(HitByType))] int hitByType,
        MessageInfo info
    )
    {
        // The damage is split evenly in whole numbers: 10 over 3 swarms adds 3 to each. Without
        // swarms the loop body never runs, so the division by their count can't meet a zero.
        if (NetworkSwarmGroup.Overrule(info))
            return;
        // an arrow may land when the last swarm of its army is gone
        foreach (var swarm in swarms.ToArray())
            swarm.AddBoidsAfterHit(damage / swarms.Count, (HitByType)hitByType);
    }

    [RemoteCall(From = Sender.Master)]
    private void RequestAttackScore(
        [Range(0, MaxDamage)] int points,
        LeaderboardController.PointIncreaseSource source,
        MessageInfo info
    )
    {
        // Runs on the attacker's army, so the points go to the army whose view carried the call.
        if (!NetworkSwarmGroup.Overrule(info))
            UpdateSwarmScore(points, source);
    }

    /// <summary>
    /// Needs no swarm and no state of this army, because the event is static and the two ids say it
    /// all.
    /// </summary>
    [RemoteCall(From = Sender.Master)]
    private void RequestGoldenGoatCollision(int goldenGoatGroupId, int attackingGroupId) =>
        OnGoldenGoatCollisionDetected?.Invoke(goldenGoatGroupId, attackingGroupId);

    [RemoteCall(From = Sender.Master)]
    private void RequestHitByTerrorGoat(
        int swarmId,
        int terrorGoatGroupId,
        Vector3 collisionPoint,
        [Range(0, MaxDamage)] int damage,
        [Range(0, MaxDamage)] int energyDamage,
        MessageInfo info
    )
    {
        if (NetworkSwarmGroup.Overrule(info))
            return;
        DebugController.Log(
            $"####### RequestHitByTerrorGoat - swarmId: {swarmId} is golden goat: {IsGoldenGoat}"
                + $" terrorGoatGroupId: {terrorGoatGroupId}"
        );
        // Each client gets here, but SendGoldenGoatCollision sends from the master only, so one
        // run-in makes one collision. Returning early spares the goat the damage and gives the
        // attacker no points.
        if (FindSwarm(swarmId) is { IsGoldenGoat: true })
        {
            SendGoldenGoatCollision(groupID, terrorGoatGroupId);
            return;
        }
        FindSwarm(swarmId)?.HitByTerrorGoat(terrorGoatGroupId, collisionPoint, damage, true);
        // The points belong to the terror goat's army, so the call goes out on that army and not
        // on the one that was hit. Here, too, only the master really sends.
        SwarmsController
            .Instance.GetSwarmGroupByID(terrorGoatGroupId)
            ?.SendAttackScore(
                Balancing.Instance.HeroTerrorGoatHitSwarmScore,
                LeaderboardController.PointIncreaseSource.TerrorGoatAttack
            );
    }
}
