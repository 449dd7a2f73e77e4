/*
 * Relies on ActiveSkill alone: InitSkillData takes the cooldown's length from the card, and
 * StartCoolDown counts it down.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillSplit : ActiveSkill;
