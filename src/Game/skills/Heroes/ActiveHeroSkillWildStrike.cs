namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveHeroSkillWildStrike : ActiveSkill;
