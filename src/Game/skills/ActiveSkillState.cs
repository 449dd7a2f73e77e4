/*
 * The states a skill moves through: ActiveSkill allows a use only in CanUse, and reads as Disable
 * without a card.
 */
namespace Marchwyn.ActiveSkills;

public enum ActiveSkillState
{
    Enable,
    CanUse,
    CoolDown,
    NotUsable,
    Disable,
}
