/*
 * A component with no state or behaviour beyond what Component gives it.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillShieldFx : Component;
