/*
 * Keeps the game time of each action's last start and a factor, and turns them into a wait. Start
 * writes both arrays; GetLastUsage and GetSeconds read them, and adding their results tells when
 * the action is ready again. Base lengths aren't stored here but come from the skill set passed in
 * with each query.
 */
namespace Marchwyn.AI;

using static Marchwyn.AI.AiVision;

/// <summary>When a bot last performed each action, and how long it has to wait before the next of that kind.</summary>
internal sealed class AiActionCooldowns
{
    /// <summary>
    /// Sizes both arrays and bounds the index check, which works only while the enum's values run
    /// from 0 without gaps.
    /// </summary>
    private static readonly int ActionCount = Enum.GetValues<AiAction>().Length;

    // game seconds; the factors start at zero, so every action is ready at first
    private readonly float[] lastUsages = new float[ActionCount];
    private readonly float[] cooldownFactors = new float[ActionCount];

    public static float GetBaseSeconds(AiAction action, AiSkillSet skillSet)
    {
        switch (action)
        {
            case AiAction.RangeAttack:
                return skillSet.RangeAttackCooldown;
            case AiAction.HeroSkill:
                return skillSet.HeroSkillCooldown;
            case AiAction.Split:
                return skillSet.SplitCooldown;
            case AiAction.PowerUp:
                return skillSet.PowerUpCooldown;
            case AiAction.SkillCard:
                return skillSet.SkillCardCooldown;
            case AiAction.ChangeSkillCard:
                return skillSet.ChangeSkillCardCooldown;
            default:
                DebugController.LogWarning($"Unable Get Cooldown for AiAction of unknown Type '{action}'!");
                return 0;
        }
    }

    public void Start(AiAction action, float factor)
    {
        if (!IsDefined(action))
        {
            DebugController.LogWarning($"Unable to set Cooldown for AiAction of unknown Type '{action}'!");
            return;
        }
        lastUsages[(int)action] = Time.Now;
        cooldownFactors[(int)action] = factor;
    }

    public float GetLastUsage(AiAction action) => IsDefined(action) ? lastUsages[(int)action] : -1;

    /// <summary>
    /// With a base of 8 and a factor of 1.5 the wait is 12 seconds. An unknown action gets 0, so it
    /// causes no wait.
    /// </summary>
    public float GetSeconds(AiAction action, AiSkillSet skillSet)
    {
        if (IsDefined(action))
            return GetBaseSeconds(action, skillSet) * cooldownFactors[(int)action];
        DebugController.LogWarning($"Unable to calculate Cooldown for AiAction of unknown Type '{action}'!");
        return 0;
    }

    /// <summary>
    /// The cast turns a negative value into a huge one, so a single comparison guards both ends of
    /// the arrays.
    /// </summary>
    private static bool IsDefined(AiAction action) => (uint)action < (uint)ActionCount;
}
