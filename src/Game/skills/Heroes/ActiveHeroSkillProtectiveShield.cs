namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveHeroSkillProtectiveShield : ActiveSkill;
