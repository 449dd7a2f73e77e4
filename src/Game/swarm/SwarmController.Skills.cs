/*
 * Carries out the larger changes a skill or mission makes to a swarm, and passes smaller ones on
 * to SwarmFx and the sword collider. A split halves the count, starts a burst, has the group add
 * the other half and then plays effects. A teleport runs as a timed routine that moves the swarm
 * between two animations. The golden goat swaps the soldiers' boids for one special boid and later
 * rebuilds them from a count that the caller kept.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>What skills, power-ups and live missions do with a swarm: split, teleport, golden goat, effects.</summary>
public sealed partial class SwarmController
{
    private const int EpicSplitCard = (int)ActiveSkills.ActiveSkills.Split_Tier4;
    private const int MaxSmallSwarmLevel = 5;

    public void HandleSwarmSplit(int shockWaveStep, int shockWaveScale, bool isEpicSkill, int duration, float speed) =>
        SplitSwarm(shockWaveStep, shockWaveScale, isEpicSkill, duration, speed);

    /// <summary>Half of the soldiers go on as a new swarm; does nothing when the army's pool has none.</summary>
    public void SplitSwarm(int shockWaveStep, int shockWaveScale, bool isEpicSkill, int duration, float speed)
    {
        if (!ParentGroup.Exists() || ParentGroup.GetSwarmPool().Count == 0)
            return;
        // Set before the count falls: the BoidCount setter raises no level event and plays no
        // shrink effect while the state is Split.
        currentSwarmState = SwarmState.Split;
        movement.CancelGathering();
        // Measured while the swarm still has all its soldiers, because the shock wave is sized by
        // the swarm that splits.
        float radius = SwarmCenter.GetSwarmRadius();
        // Rounds up in favour of the new swarm: of 7 soldiers 4 leave and 3 stay. It must be
        // worked out before the next call, which lowers boidCount.
        int newSwarmCount = (boidCount + 1) / 2;
        AddVisibleBoidsForNewSwarmToGroupPool(newSwarmCount, swarmID);
        // Comes after the halving, so a duration of zero takes its burst time from the smaller
        // swarm's level.
        StartSpeedUp(duration, speed);
        var newHalf = ParentGroup.AddSwarm(
            new UnitValues
            {
                OwnerID = groupID,
                SwarmID = swarmID,
                BoidCount = (ushort)newSwarmCount,
                SwarmState = SwarmState.Split,
                SpawnPosition = Helpers.Vector3ToVector2(movement.Position),
                SwarmDirection = Helpers.Vector3ToVector2(SwarmDirection),
                PlayerType = isControlSwarm ? UnitValues.HumanType : UnitValues.BotType,
                ShieldStatesByte = ShieldStatesByte,
            },
            hasHero: false,
            respawn: false
        );
        // AddSwarm can return null, and then there is no half to take over this swarm's order; the
        // effects below play all the same.
        newHalf?.movement.ContinueOrderOf(movement);
        OnSwarmSplit?.Invoke(this, shockWaveScale);
        PlaySplitEffects(radius);
        if (isEpicSkill)
            FireEnergyBullet(duration, speed);
    }

    public void TeleportToPoint(Vector3 target, float animationSpeed, float waitingTime)
    {
        SwarmAtTarget = true;
        SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
        SetRotation();
        // Ends a running burst, which would otherwise go on speeding up the swarm's steps, and
        // clears the group's split flag with it.
        StopSpeedUp();
        StartRoutine(Teleport(target, animationSpeed, waitingTime));
    }

    /// <summary>All soldiers turn into one golden goat, or come back from it.</summary>
    public void SetGoldenGoat(bool isGoldenGoat, int preGoatGroupBoidCount)
    {
        // Has to come first: CheckSpecialBoids adds only to an empty list, so a goat left in it
        // would keep dragon and catapult from coming back.
        RemoveSpecialBoids();
        if (isGoldenGoat)
            BecomeGoat();
        else
            BecomeSoldiers(preGoatGroupBoidCount);
        currentSwarmState = isGoldenGoat ? SwarmState.GoldenGoat : SwarmState.Normal;
    }

    public void SetActiveSkillFx(ActiveSkillType effectType, bool isActive)
    {
        if (effectType != ActiveSkillType.Speed)
            return;
        // Levels 6 to 9 pass true, levels 0 to 5 false.
        if (isActive)
            SwarmFx.SetSpeedFx(this, GetSwarmStrength() > MaxSmallSwarmLevel);
        else
            SwarmFx.EndSpeedFx();
    }

    public void SetHeroSkillFx(Enums.EffectType effectType, bool isFullUpgrade, float duration)
    {
        // Only the lightning strike depends on the swarm being visible; other effects are passed
        // on either way.
        if (effectType != Enums.EffectType.LightningStrike || IsVisible)
            SwarmFx.SetHeroSkillFx(effectType, HasHero, isFullUpgrade, duration);
    }

    public void SetPowerUpFx(PowerUp.PowerUpType powerUpType, float duration) =>
        SwarmFx.SetPowerUpFx(powerUpType, GetSwarmStrength(), duration);

    public void SetActiveSkillSwordCollider(bool isActive, int stars) =>
        ActiveSkillSwordAttackCollider.SetActiveSkillSword(isActive, stars);

    private void PlaySplitEffects(float radius)
    {
        // Without a direction there is no point ahead to place the effects at, and nothing for
        // them to face away from.
        if (!IsVisible || SwarmDirection == Vector3.Zero)
            return;
        // The distance grows with the level, which is already that of the halved swarm: at level 3
        // and a direction of length 1 it is (3 + 1) * 2 = 8 units ahead.
        var position = movement.Position + SwarmDirection * (GetSwarmStrength() + 1) * 2;
        var backwards = SwarmHeading.LookAlong(-SwarmDirection);
        SwarmFx.SetShockWaveFx(position, backwards, radius, SwarmSplitShockWaveCollider.Object.LocalScale.Z);
        SwarmFx.SetSplitFx(position, backwards);
    }

    /// <summary>The split runs on all clients, but only the army's owner creates the bullet.</summary>
    private void FireEnergyBullet(int duration, float speed)
    {
        if (view.IsMine)
            UnitCreator.Instance.CreateEpicSplitEnergyBullet(
                movement.Position,
                SwarmDirection,
                duration,
                speed,
                groupID,
                SkillCardController.Instance.GetSkillDataById(EpicSplitCard).Damage
            );
        // Stands outside the ownership check, so listeners hear of the bullet on clients that
        // didn't create it too.
        OnEnergyBulletSpawned?.Invoke();
    }

    /// <summary>
    /// Here animationSpeed is a time in seconds, waited twice. With a waitingTime of 1 and an
    /// animationSpeed of 0.5 the swarm moves after 1.5 seconds and is idle again after 2.
    /// </summary>
    private IEnumerator<Wait> Teleport(Vector3 target, float animationSpeed, float waitingTime)
    {
        SwarmFx.SetTeleporterStartFx(movement.Position);
        yield return Wait.Seconds(waitingTime);

        SetAnimationToBoids(SwarmAnimation.TeleportStart, SwarmDirection);
        SwarmFx.SetTeleporterEndFx(target);
        yield return Wait.Seconds(animationSpeed);

        if (swarmTarget.Exists())
            swarmTarget.Position = target;
        // Taken before Warp, while movement.Position is still the old place. The boids are then
        // shifted by this same offset, so they keep their formation: from x = 10 to x = 40 each
        // moves by 30.
        var offset = target - movement.Position;
        Warp(target);
        StartCorrection();
        boids.Shift(offset);
        currentSwarmState = SwarmState.Normal;
        SetAnimationToBoids(SwarmAnimation.TeleportEnd, SwarmDirection);
        yield return Wait.Seconds(animationSpeed);

        SetAnimationToBoids(SwarmAnimation.Idle, SwarmDirection);
    }

    /// <summary>
    /// Leaves boidCount as it is, so the goat is placed by the level the army had as soldiers.
    /// </summary>
    private void BecomeGoat()
    {
        RemoveAllVisibleBoids();
        AddSpecialBoid(BoidPool.PoolType.GoldenGoat, GetSwarmStrength());
        CurrentSubSwarmState = SubSwarmState.GoldenGoat;
        UpdateCompleteBoidList();
    }

    private void BecomeSoldiers(int soldiers)
    {
        // The count goes first, because the level in the next line is derived from it. Soldiers
        // gained from mercenaries during the goat phase were added to the mission's
        // PreGoldenGoatBoidCount, not to boidCount.
        BoidCount = soldiers;
        CheckSpecialBoids(GetSwarmStrength());
        CurrentSubSwarmState = SubSwarmState.Normal;
        if (ParentGroup.Exists())
        {
            SetInvincible(ParentGroup.GetInvincibleTimeForRespawn());
            ParentGroup.SendStunnedSwarm(swarmID, groupID, HitByType.RangeAttack);
        }
        CheckVisibleBoidCount(true);
    }
}
