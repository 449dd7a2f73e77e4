/*
 * Leaves ActiveSkill's behaviour unchanged and declares no members.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveHeroSkillWildStrike : ActiveSkill;
