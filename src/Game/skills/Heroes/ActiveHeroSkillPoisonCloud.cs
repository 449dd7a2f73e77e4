namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveHeroSkillPoisonCloud : ActiveSkill;
