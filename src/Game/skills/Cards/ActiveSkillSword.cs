/*
 * Leaves ActiveSkill as it is: a use needs the state CanUse and a living army.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillSword : ActiveSkill;
