namespace Marchwyn.SwarmLogic;

using static Marchwyn.SwarmLogic.SwarmController;

/// <summary>
/// Contacts between swarms, and with terror goats. All clients detect them; the master decides the outcome.
/// </summary>
public sealed partial class SwarmsController
{
    /// <summary>The power star beats every real level.</summary>
    private const int PowerStarLevel = 10_000;
    private const int NoDamageOverride = -1;

    /// <summary>Swarms go on avoiding each other for this long after their contact has ended.</summary>
    private const float AvoidanceSeconds = 5;

    // the bursts of a clash: how far apart they are, and how much one may differ from its place
    private const float BurstSpacing = 7;
    private const float BurstOffset = 2;
    private const float BurstGrowth = 0.02f;

    /// <summary>Pairs whose avoidance is about to end, oldest first; each has one delayed call pending.</summary>
    private readonly Queue<(SwarmController, SwarmController)> partedSwarms = new();

    public void StartSwarmCollision(SwarmCollider swarmCollider1, SwarmCollider swarmCollider2)
    {
        var (swarm1, swarm2) = (swarmCollider1.CurrentSwarmController, swarmCollider2.CurrentSwarmController);
        StartAvoidance(swarm1, swarm2);

        // both report the contact: only the report from the lower army id counts
        if (!swarm1.ParentGroup.Exists() || !swarm2.ParentGroup.Exists() || swarm1.GetGroupId() >= swarm2.GetGroupId())
            return;
        if (swarm1.IsInvincible() || swarm2.IsInvincible())
            ResolveInvincibleContact(swarm1, swarm2);
        else
            ResolveContact(new SwarmCollision(swarmCollider1, swarmCollider2));
    }

    public void TransferBoidsFromSwarmToSwarm(SwarmCollider winner, SwarmCollider loser, bool stunned) =>
        GetSwarmGroupByID(winner.CurrentSwarmController.GetGroupId())
            ?.SendFightSwarms(
                winner.CurrentSwarmController.GetSwarmId(),
                loser.CurrentSwarmController.GetSwarmId(),
                stunned,
                NoDamageOverride,
                FightType.Direct
            );

    /// <summary>The effect and the event of two armies that run into each other.</summary>
    public void ShowClash(SwarmController swarm1, SwarmController swarm2)
    {
        var point = GetContactPoint(swarm1, swarm2.GetSwarmPosition());
        if (Helpers.EventOnScreen(point))
        {
            var direction = (swarm2.GetSwarmPosition() - point).NormalizedOrZero();
            var front = new Vector3(direction.Z, 0, -direction.X) * Math.Min(swarm1.GetRadius(), swarm2.GetRadius());
            StartRoutine(PlayCollisionEffects(point, front));
        }
        OnEnemyArmyCollision?.Invoke(swarm1, swarm2, point);
    }

    public void StopSwarmCollision(SwarmCollider swarmCollider1, SwarmCollider swarmCollider2)
    {
        var (swarm1, swarm2) = (swarmCollider1.CurrentSwarmController, swarmCollider2.CurrentSwarmController);
        if (swarm1.StayAwayFromThisSwarms.Contains(swarm2))
        {
            partedSwarms.Enqueue((swarm1, swarm2));
            CallLater(nameof(RemoveStayAwayFromThisSwarm), AvoidanceSeconds);
        }
    }

    public void RemoveDestroyedSwarmFromStayAwayList(SwarmController swarm)
    {
        foreach (var army in swarmGroups)
        {
            if (!army.Exists())
                continue;
            foreach (var other in army.GetSwarms())
                other.StayAwayFromThisSwarms.Remove(swarm);
        }
    }

    /// <summary>Merges two overlapping swarms of one army; the one with the hero survives.</summary>
    public void FinishMerge(SwarmController swarm1, SwarmController swarm2)
    {
        // both report the overlap; a swarm that bursts, aims or teleports doesn't merge
        if (
            !Multiplayer.Client.IsMaster
            || swarm1.GetSwarmId() > swarm2.GetSwarmId()
            || swarm1.GetGroupId() != swarm2.GetGroupId()
            || swarm1.CurrentSwarmState != SwarmController.SwarmState.Normal
            || swarm2.CurrentSwarmState != SwarmController.SwarmState.Normal
        )
            return;
        var (survivor, absorbed) = swarm1.HasHero ? (swarm1, swarm2) : (swarm2, swarm1);
        GetSwarmGroupByID(swarm1.GetGroupId())?.FinishMergeSwarms(survivor, absorbed);
    }

    /// <summary>
    /// The goat runs on all clients, but only the master sends its hit, or it would hit once for each player.
    /// </summary>
    public void StartTerrorGoatCollision(
        TerrorGoatCollider terrorGoatCollider,
        WholeSwarmCollider swarmCollider,
        float damage
    )
    {
        var (goat, swarm) = (terrorGoatCollider.CurrentTerrorGoat, swarmCollider.CurrentSwarmController);
        if (!goat.Exists() || !swarm.Exists() || swarm.IsInvincible())
            return;
        swarm.StayAwayFromThisTerrorGoats.Add(goat);
        if (
            Multiplayer.Client.IsMaster
            && GetSwarmGroupByID(swarm.GetGroupId()) is { } army
            && GetSwarmGroupByID(goat.GroupId) is { } attacker
        )
            army.SendHitByTerrorGoat(attacker, GetContactPoint(swarm, goat.GetPosition()), swarm.GetSwarmId(), damage);
    }

    public void StopTerrorGoatCollision(TerrorGoatCollider terrorGoatCollider, WholeSwarmCollider swarmCollider)
    {
        if (terrorGoatCollider.CurrentTerrorGoat.Exists() && swarmCollider.CurrentSwarmController.Exists())
            swarmCollider.CurrentSwarmController.StayAwayFromThisTerrorGoats.Remove(
                terrorGoatCollider.CurrentTerrorGoat
            );
    }

    /// <summary>There is no fight, but a hero's protective shield may damage the other swarm.</summary>
    private static void ResolveInvincibleContact(SwarmController swarm1, SwarmController swarm2)
    {
        if (
            swarm1.IsPlayerSwarm()
            && swarm1.IsMine()
            && swarm1.ParentGroup!.CurrentActiveHeroEffectType == Enums.EffectType.ProtectiveShield
        ) // both have an army here
            MissionController.Instance.CheckMission(MissionType.Battle, MissionTarget.DefendWithBjornHeroSkill, 1);
        if (!Multiplayer.Client.IsMaster)
            return;
        ApplyShieldDamage(swarm1, swarm2);
        ApplyShieldDamage(swarm2, swarm1);
    }

    private static void ApplyShieldDamage(SwarmController shielded, SwarmController other)
    {
        if (
            shielded.IsInvincible()
            && shielded.IsInvincibleWithProtectiveShield
            && !other.IsInvincible()
            && shielded.ParentGroup.Exists()
            && shielded.ParentGroup.HeroSkillData is { SkillType: ActiveSkillType.ProtectiveShield, Damage: > 0 } skill
        )
            shielded.ParentGroup.SendFightSwarms(
                shielded.GetSwarmId(),
                other.GetSwarmId(),
                true,
                skill.Damage,
                FightType.Direct
            );
    }

    private void ResolveContact(SwarmCollision collision)
    {
        var (collider1, collider2) = collision;
        var (swarm1, swarm2) = (collider1.CurrentSwarmController, collider2.CurrentSwarmController);
        if (IsBotWithMasterId(swarm1) || IsBotWithMasterId(swarm2))
            return;
        int lead = GetFightLevel(swarm1) - GetFightLevel(swarm2);
        if (swarm1.IsGoldenGoat)
            ResolveGoatContact(swarm1, swarm2);
        else if (swarm2.IsGoldenGoat)
            ResolveGoatContact(swarm2, swarm1);
        else if (lead == 0)
            ShowClash(swarm1, swarm2);
        else if (lead > 0)
            ResolveFight(collider1, collider2);
        else
            ResolveFight(collider2, collider1);
    }

    private void ResolveGoatContact(SwarmController goat, SwarmController other)
    {
        ShowClash(goat, other);
        if (Multiplayer.Client.IsMaster)
            goat.ParentGroup!.SendGoldenGoatCollision(goat.GetGroupId(), other.GetGroupId()); // both have an army
    }

    private void ResolveFight(SwarmCollider winner, SwarmCollider loser)
    {
        var swarm = loser.CurrentSwarmController;
        if (swarm.IsAnyShieldActive())
        {
            ShowClash(winner.CurrentSwarmController, swarm);
            if (!Multiplayer.Client.IsMaster)
                return;
            swarm.StartFight(true, false, FightType.Direct);
            swarm.RemoveShield(-1);
        }
        else if (Multiplayer.Client.IsMaster)
            TransferBoidsFromSwarmToSwarm(winner, loser, false); // every client shows the clash with the fight
    }

    private static int GetFightLevel(SwarmController swarm) =>
        swarm.CurrentSubSwarmState == SubSwarmState.PowerStar ? PowerStarLevel : swarm.GetSwarmStrength();

    /// <summary>A bot army with the master's own actor number is invalid and does not fight.</summary>
    private static bool IsBotWithMasterId(SwarmController swarm) =>
        // both have an army here
        !swarm.ParentGroup!.IsPlayerGroup() && swarm.GetGroupId() == Multiplayer.Client.LocalPlayer.Actor;

    /// <summary>The point on the swarm's rim that faces the other position.</summary>
    private static Vector3 GetContactPoint(SwarmController swarm, Vector3 other) =>
        swarm.GetSwarmPosition() + (other - swarm.GetSwarmPosition()).NormalizedOrZero() * swarm.GetRadius();

    /// <summary>Bursts along the front, from its middle outwards: one for small armies, more for larger ones.</summary>
    /// <param name="front">From the middle to the front's end.</param>
    private static IEnumerator<Wait> PlayCollisionEffects(Vector3 middle, Vector3 front)
    {
        float length = front.Length();
        float scale = 1 + length * BurstGrowth;
        FXPool.SpawnAt(FXPool.PoolType.CollisionFx, middle, scale: scale);
        var across = new Vector3(-front.Z, 0, front.X) / Math.Max(length, 1);
        var random = RandomNumbers.Shared;
        for (float distance = BurstSpacing; distance < length; distance += BurstSpacing)
        {
            foreach (float side in (float[])[-distance, distance])
            {
                yield return Wait.Seconds(random.Range(0.02f, 0.08f));
                var place = front * ((side + random.Range(-BurstOffset, BurstOffset)) / length);
                place += across * random.Range(-BurstOffset, BurstOffset);
                FXPool.SpawnAt(FXPool.PoolType.CollisionFx, middle + place, scale: scale * random.Range(0.5f, 0.85f));
            }
        }
    }

    private static void StartAvoidance(SwarmController swarm1, SwarmController swarm2)
    {
        if (swarm1.GetGroupId() == swarm2.GetGroupId())
            return;
        if (!swarm1.StayAwayFromThisSwarms.Contains(swarm2))
            swarm1.StayAwayFromThisSwarms.Add(swarm2);
        if (!swarm2.StayAwayFromThisSwarms.Contains(swarm1))
            swarm2.StayAwayFromThisSwarms.Add(swarm1);
    }

    private void RemoveStayAwayFromThisSwarm()
    {
        var (swarm1, swarm2) = partedSwarms.Dequeue();
        // swarms that touch again stay listed until they part the next time
        if (!swarm1.Exists() || !swarm2.Exists() || AreTouching(swarm1, swarm2))
            return;
        swarm1.StayAwayFromThisSwarms.Remove(swarm2);
        swarm2.StayAwayFromThisSwarms.Remove(swarm1);
    }

    private static bool AreTouching(SwarmController swarm1, SwarmController swarm2) =>
        swarm1.Object.IsActive
        && swarm2.Object.IsActive
        && Vector3.Distance(swarm1.GetSwarmPosition(), swarm2.GetSwarmPosition())
            < swarm1.GetRadius() + swarm2.GetRadius();
}
