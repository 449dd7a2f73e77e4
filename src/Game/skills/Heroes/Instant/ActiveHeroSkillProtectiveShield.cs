namespace Marchwyn.ActiveSkills;

/// <summary>Makes the army invincible for a while. With a damage value it also hurts the enemies that it touches.</summary>
public sealed class ActiveHeroSkillProtectiveShield : InstantHeroSkill
{
    protected override Enums.EffectType EffectType => Enums.EffectType.ProtectiveShield;

    protected override float EffectSeconds => ActiveSkillData.Duration;

    protected override void Apply(SwarmController swarm)
    {
        swarm.SetHeroSkillFx(EffectType, ActiveSkillData.Damage > 0, ActiveSkillData.Duration);
        swarm.SetInvincibleByProtectiveShield(ActiveSkillData.Duration);
        SwarmGroupController.UpdateGroup(NetworkSwarmGroup.RequestType.Update, true);
    }
}
