namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillSpeed : ActiveSkill;
