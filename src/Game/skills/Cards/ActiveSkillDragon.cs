/*
 * Adds nothing to ActiveSkill, so UseSkill only tells whether a use is possible and starts no
 * cooldown.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillDragon : ActiveSkill;
