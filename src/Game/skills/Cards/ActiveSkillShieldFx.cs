namespace Marchwyn.ActiveSkills;

public sealed partial class ActiveSkillShieldFx : Component;
