/*
 * Turns fights and skill hits into lost shields, lost soldiers or a dead swarm. The hit methods
 * share one order: StartFight for the reaction, then TryAbsorbWithShield, which ends the hit if it
 * succeeds, then ApplyDamage. The invincibility that StartFight grants does not stop the hit that
 * caused it, as nothing after it looks at that state. Skill hits pass playAudio as false, which
 * keeps StartFight from raising the win and loss events. Losses from a fight between swarms go
 * through ReduceBoidCount instead.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>Fights and skill hits. Every client applies them; only the master deactivates a killed swarm.</summary>
public sealed partial class SwarmController
{
    /// <summary>The winner plays its attack animation; the loser turns invincible for a moment.</summary>
    public void StartFight(bool lostFight, bool playAudio, FightType fightType)
    {
        DebugController.Log(
            $"########### StartFight - swarm id: {swarmID} lostFight: {lostFight} fightType: {fightType}"
        );
        if (!lostFight)
        {
            SetAnimationToBoids(SwarmAnimation.Fight, SwarmDirection);
            if (playAudio && isControlSwarm)
                OnSwarmWinFight?.Invoke(groupID);
            return;
        }
        // A golden goat keeps its own sub state, which Invincible would replace. A time of zero in
        // the balancing switches this protection off.
        if (!IsGoldenGoat && Balancing.Instance.TimeSwarmsStaysInvincibleIfHit > 0)
            SetSubState(SubSwarmState.Invincible, Balancing.Instance.TimeSwarmsStaysInvincibleIfHit);
        if (playAudio && fightType != FightType.Direct)
            OnSwarmHitBySword?.Invoke(groupID);
        else if (playAudio && isControlSwarm)
            OnSwarmLooseFight?.Invoke(groupID);
    }

    /// <summary>A skill hit: slows the swarm down, and costs it a shield or else soldiers.</summary>
    public void HitByAttack(int attackerSwarmGroupID, int boidDamage, HitByType hitByType)
    {
        StartFight(true, false, FightType.Direct);
        GetSlowedDown();
        if (TryAbsorbWithShield())
            return;
        // In the tutorial a player's swarm outlives any skill hit: with 10 soldiers, a hit of 15
        // is cut to 9 and one is left. All that follows, events included, sees the cut damage.
        if (isInTutorial && isControlSwarm && boidDamage >= boidCount)
            boidDamage = Math.Max(0, boidCount - 1);
        if (IsLocalPlayer(attackerSwarmGroupID))
            OnSwarmHitByRangeAttack?.Invoke(this, boidDamage);
        if (hitByType == HitByType.EnergyBullet)
            OnSwarmHitByEnergyBullet?.Invoke(groupID, attackerSwarmGroupID);
        else if (hitByType == HitByType.Dragon)
            OnSwarmHitByDragon?.Invoke(groupID, attackerSwarmGroupID);

        // Hitting one's own army earns nothing. This has to come before ApplyDamage, since it
        // compares the damage with the soldiers still standing.
        if (IsLocalPlayer(attackerSwarmGroupID) && attackerSwarmGroupID != groupID)
            ReportHitToMissions(boidDamage, hitByType);
        ApplyDamage(attackerSwarmGroupID, boidDamage, hitByType);
        if (ParentGroup.Exists())
            OnSwarmReceivedSkillDamage?.Invoke(
                SwarmsController.Instance.GetSwarmGroupByID(attackerSwarmGroupID),
                ParentGroup,
                boidDamage
            );
    }

    /// <summary>A teleporting army has landed on the swarm.</summary>
    public void HitByTeleporterAttack(int attackerSwarmGroupID, int boidDamage)
    {
        DebugController.Log(
            $"########### HitByTeleporterAttack - attackerSwarmGroupID: {attackerSwarmGroupID} boidDamage: {boidDamage}"
        );
        // Unlike the other hits from afar, this one neither slows the swarm down nor raises a hit
        // event.
        StartFight(true, false, FightType.Direct);
        if (!TryAbsorbWithShield())
            ApplyDamage(attackerSwarmGroupID, boidDamage, HitByType.Teleporter);
    }

    public void HitByTerrorGoatBomb(int attackerSwarmGroupID, int boidDamage)
    {
        DebugController.Log(
            $"########### HitByTerrorGoatBomb - attackerSwarmGroupID: {attackerSwarmGroupID} boidDamage: {boidDamage}"
        );
        StartFight(true, false, FightType.Direct);
        GetSlowedDown();
        // HitByTerrorGoat starts the fight and tries the shields a second time, but it is reached
        // only when no shield was active, so a bomb costs one at most. With false for the effect,
        // the zero position is not used.
        if (!TryAbsorbWithShield())
            HitByTerrorGoat(attackerSwarmGroupID, Vector3.Zero, boidDamage, false);
    }

    public void HitByTerrorGoat(int attackerSwarmGroupID, Vector3 collisionPosition, int boidDamage, bool spawnHitFx)
    {
        StartFight(true, false, FightType.Direct);
        OnSwarmHitByTerrorGoat?.Invoke(attackerSwarmGroupID, groupID);
        if (TryAbsorbWithShield())
            return;
        if (spawnHitFx)
            SwarmFx.SetTerrorGoatHitFx(collisionPosition + new Vector3(0, 2.5f, 0));
        ApplyDamage(attackerSwarmGroupID, boidDamage, HitByType.TerrorGoat);
    }

    /// <summary>Does nothing: the dragon's damage arrives as a skill hit.</summary>
    [PublicAPI]
    public void StartDragonAttack() { }

    /// <summary>Applies a fight's loss: boids die on every client, but only the master changes the count.</summary>
    public void ReduceBoidCount(int reduceCount)
    {
        // Both counts are taken up front, because the report needs the old one and boidCount
        // changes below on the master alone.
        int oldCount = boidCount,
            newCount = Math.Max(0, boidCount - reduceCount);
        if (ParentGroup.Exists())
            ParentGroup.ReportSwarmFightResult(this, oldCount, newCount);
        KillSurplusBoids(newCount);
        if (Multiplayer.Client.IsMaster)
            BoidCount = newCount;
        CloseRanks();
        // Shows the full loss, even beyond what the swarm had: 12 soldiers losing 20 show -20.
        SetSwarmDamage(-reduceCount);
        CheckVisibleBoidCount(false);
    }

    /// <summary>
    /// Shows a damage number over the local player's swarm: positive for a gain, negative for a loss.
    /// </summary>
    public void SetSwarmDamage(int boidCount)
    {
        // The parameter hides the field of the same name and is a signed change, not a count. The
        // pool is asked last, so no text is taken from it when none is to be shown; if it has
        // none, the number is left out.
        if (
            boidCount == 0
            || !isControlSwarm
            || !view.IsMine
            || FXPool.Instance.GetPooledObject(FXPool.PoolType.DamageText) is not { } damageText
        )
            return;
        damageText.SetActive(true);
        damageText.SetParent(DamageTextAnchor);
        damageText.Get<SwarmDamageText>()?.InitDamageAnimation(boidCount);
    }

    /// <summary>Uses up one shield, if the swarm has any.</summary>
    internal bool TryAbsorbWithShield()
    {
        // The damage plays no part: one shield swallows a hit of any size, and true tells the
        // caller to stop there.
        bool isShielded = IsAnyShieldActive();
        if (isShielded)
            RemoveShield(-1);
        return isShielded;
    }

    /// <summary>
    /// With 10 soldiers, a damage of 9 leaves one on each client, while 10 or more is a kill.
    /// Clients other than the master then change nothing here, so their soldiers stay until the
    /// swarm is deactivated.
    /// </summary>
    private void ApplyDamage(int attackerId, int damage, HitByType hitByType)
    {
        if (damage < boidCount)
        {
            RemoveBoids(damage);
            return;
        }
        if (!Multiplayer.Client.IsMaster)
            return;
        // Recorded before the deactivation, so that whatever this sets off can already read who
        // won.
        SwarmsController.Instance.LastWinningSwarmGroup = attackerId;
        StopAndDeactivateSwarm(false, hitByType);
    }

    private void ReportHitToMissions(int damage, HitByType hitByType)
    {
        // Only soldiers who were there count: a hit of 30 on 12 adds 12.
        MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.Soldier, Math.Min(damage, boidCount));
        (MissionType, MissionTarget)? kill = hitByType switch
        {
            HitByType.RangeAttack => (MissionType.RangeAttack, MissionTarget.RangeAttackKill),
            HitByType.HeroRangeAttack => (MissionType.Battle, MissionTarget.KillWithMjolnarHeroSkill),
            HitByType.Bomb => (MissionType.Battle, MissionTarget.KillWithBomb),
            HitByType.BombByRangeAttack => (MissionType.Battle, MissionTarget.KillWithBombByRangeAttack),
            HitByType.PoisonCloud => (MissionType.Battle, MissionTarget.KillWithPoisonCloud),
            _ => null,
        };
        // The pattern fails on null, so hit types without a kill mission stop here, though their
        // soldiers were counted above.
        if (damage >= boidCount && kill is var (type, target))
            MissionController.Instance.CheckMission(type, target, 1);
    }

    /// <summary>
    /// Works because a player's army has its owner's actor number as its id.
    /// </summary>
    private static bool IsLocalPlayer(int armyId) => armyId == Multiplayer.Client.LocalPlayer.Actor;
}
