/*
 * Takes its use and cooldown from ActiveSkill, and declares events for the start and the stop of
 * the speed-up.
 */
namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillSpeed : ActiveSkill
{
    /// <summary>
    /// The event is static, so only the argument tells a handler which army is meant.
    /// </summary>
    public delegate void OnUseActiveSkillSpeedHandler(SwarmGroupController army);

    public static event OnUseActiveSkillSpeedHandler? OnUseActiveSkillSpeed;

    public delegate void OnStopActiveSkillSpeedHandler(SwarmGroupController army);

    /// <summary>May be raised more than once per use.</summary>
    public static event OnStopActiveSkillSpeedHandler? OnStopActiveSkillSpeed;
}
