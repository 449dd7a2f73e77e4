namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveHeroSkillTerrorGoat : ActiveSkill;
