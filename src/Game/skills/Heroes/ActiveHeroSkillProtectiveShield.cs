/*
 * Inherits its whole behaviour from ActiveSkill and overrides nothing.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveHeroSkillProtectiveShield : ActiveSkill;
