/*
 * Adds no members to ActiveSkill, which supplies all its behaviour.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveHeroSkillPoisonCloud : ActiveSkill;
