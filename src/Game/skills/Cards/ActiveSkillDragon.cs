namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillDragon : ActiveSkill;
