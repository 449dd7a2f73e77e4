/*
 * Puts a dragon into each swarm when the card is set up and turns a use of the skill into
 * fireballs. UseSkill leads to FireDragonAttack, which works out a start and a heading for each
 * swarm and lets CreateFireballs ask UnitCreator for the zones. From there DragonAttackTargetZone
 * takes over, on the other clients too. Cooldown and wear are counted once for the army, however
 * many swarms it has.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>
/// Gives every swarm a dragon that breathes a fireball along the swarm's heading; an epic one breathes three.
/// </summary>
public sealed class ActiveSkillDragon : ActiveSkill
{
    /// <summary>Of each swarm's epic dragon.</summary>
    internal const int EpicFireballs = 3;

    private const float FireballHeight = 2.5f;

    public delegate void OnUseActiveSkillDragonHandler(Vector3 spawnPosition);

    /// <summary>Raised for each swarm of the local player's army, and in the tutorial for those of bots too.</summary>
    public static event OnUseActiveSkillDragonHandler? OnUseActiveSkillDragon;

    public override void InitSkillData(ActiveSkillData skillData)
    {
        base.InitSkillData(skillData);
        var army = SwarmGroupController;
        // Set before the return below, so a golden goat's army has the flag but gets no dragon
        // boids.
        army.HasDragon = true;
        if (army.IsGoldenGoat)
            return;
        foreach (var swarm in army.GetSwarms())
            swarm.AddSpecialBoid(BoidPool.PoolType.Dragon, army.GetGroupStrength());
    }

    public override void ResetSkillData()
    {
        base.ResetSkillData();
        SwarmGroupController.HasDragon = false;
        foreach (var swarm in SwarmGroupController.GetSwarms())
            swarm.RemoveSpecialBoid(Boid.BoidType.Dragon);
    }

    public override bool UseSkill(object? param)
    {
        if (!CanUseSkill())
            return false;
        FireDragonAttack();
        return true;
    }

    public void FireDragonAttack()
    {
        StartCoolDown();
        foreach (var swarm in SwarmGroupController.GetSwarms())
        {
            // A swarm that stands still has no direction, so its dragon's own heading is used
            // instead; a zero vector would give the fireball nowhere to fly.
            var heading = swarm.GetSwarmDirection();
            if (heading == Vector3.Zero)
                heading = swarm.GetDragonBoidDirection();
            var start = swarm.GetSwarmPosition() with { Y = FireballHeight };
            CreateFireballs(start, heading.NormalizedOrZero());
            if (SwarmGroupController.IsMine() || TutorialController.Instance.IsInTutorial)
                OnUseActiveSkillDragon?.Invoke(start);
            swarm.SetAnimationToBoids(SwarmController.SwarmAnimation.Fire, heading);
        }
        ReduceSkillHealth();
    }

    /// <summary>
    /// The middle fireball of an epic dragon has full damage and the two at its sides a share, cut
    /// to a whole number: 25 with a factor of 0.5 gives 12. The number created here must match
    /// EpicFireballs, from which DragonAttackTargetZone.CheckCreation derives how many it allows.
    /// </summary>
    private void CreateFireballs(Vector3 start, Vector3 heading)
    {
        var (creator, card, armyId) = (UnitCreator.Instance, ActiveSkillData, SwarmGroupController.GetGroupID());
        if (!card.IsEpicSkill())
        {
            creator.CreateDragonAttackTargetZone(start, heading, card.Damage, card.Speed, armyId);
            return;
        }
        creator.CreateEpicDragonAttackTargetZone(start, heading, card.Damage, card.Speed, armyId);
        int sideDamage = (int)(card.Damage * Balancing.Instance.EpicDragonFireballSpreadDamageFactor);
        float spread = Balancing.Instance.EpicDragonFireballSpreadAngle;
        foreach (float angle in (ReadOnlySpan<float>)[-spread, spread])
            creator.CreateEpicDragonAttackTargetZone(
                start,
                Helpers.TurnOnGround(heading, angle),
                sideDamage,
                card.Speed,
                armyId
            );
    }
}
