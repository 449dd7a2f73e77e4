/*
 * Starts a speed-up on each swarm that InstantHeroSkill hands to Apply, then shows the matching
 * effect.
 */
namespace Marchwyn.ActiveSkills;

/// <summary>The army charges straight ahead.</summary>
public sealed class ActiveHeroSkillWildStrike : InstantHeroSkill
{
    protected override Enums.EffectType EffectType => Enums.EffectType.WildStrike;

    /// <summary>
    /// This fixed time limits how long CurrentActiveHeroEffectType stays set; the charge itself
    /// lasts by the record's Duration.
    /// </summary>
    protected override float EffectSeconds => 3;

    protected override void Apply(SwarmController swarm)
    {
        swarm.StartSpeedUp(ActiveSkillData.Duration, ActiveSkillData.Optional);
        // The speed-up must be started first, because its time is read here for the effect. Two
        // stars or more choose the stronger variant.
        swarm.SetHeroSkillFx(EffectType, ActiveSkillData.Stars > 1, swarm.GetSpeedUpTime());
    }
}
