/*
 * SetActiveSkillSword ignores both arguments, so the component keeps no state of the sword.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillSwordAttackCollider : Component
{
    public void SetActiveSkillSword(bool isActive, int stars) { }
}
