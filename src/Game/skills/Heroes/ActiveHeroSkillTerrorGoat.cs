/*
 * Takes all it does from ActiveSkill, without overrides or state.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveHeroSkillTerrorGoat : ActiveSkill;
