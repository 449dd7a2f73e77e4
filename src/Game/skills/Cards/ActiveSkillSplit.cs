namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillSplit : ActiveSkill;
