namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillSwordAttackCollider : Component
{
    public void SetActiveSkillSword(bool isActive, int stars) { }
}
