namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillSword : ActiveSkill;
