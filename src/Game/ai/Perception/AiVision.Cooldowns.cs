/*
 * Times the bot's actions with two arrays indexed by action: when it was last done, and a factor
 * for the wait after it. SetAiActionCooldown writes both; the ready time is the last usage plus
 * the difficulty's standard cool-down times the factor. Nothing here holds an action back by
 * itself, so callers have to ask IsAiActionCooldownOver first.
 */
namespace Marchwyn.AI;

/// <summary>How long a bot waits between two actions of a kind.</summary>
public sealed partial class AiVision
{
    private static readonly int Actions = Enum.GetValues<AiAction>().Length;

    // in game seconds; all actions are ready at first
    private readonly float[] lastUsages = new float[Actions];
    /// <summary>
    /// Zero until the action is first done, which makes its ready time 0 + standard * 0 = 0.
    /// </summary>
    private readonly float[] cooldownFactors = new float[Actions];

    /// <summary>The action was just done; the factor makes its next wait longer or shorter.</summary>
    public void SetAiActionCooldown(AiAction action, float factor)
    {
        if (!IsKnown(action))
        {
            DebugController.LogWarning($"Unable to set Cooldown for AiAction of unknown Type '{action}'!");
            return;
        }
        lastUsages[(int)action] = Time.Now;
        cooldownFactors[(int)action] = factor;
    }

    public bool IsAiActionCooldownOver(AiAction action) => Time.Now >= GetReadyTimeOfAiSkill(action);

    /// <summary>
    /// Done at 20 with a standard of 8 and a factor of 1.5, the action is ready at 32. An unknown
    /// one gives -1 + 0, and so counts as ready.
    /// </summary>
    public float GetReadyTimeOfAiSkill(AiAction action) => GetLastAiSkillUsage(action) + GetAiActionCooldown(action);

    public float GetLastAiSkillUsage(AiAction action) => IsKnown(action) ? lastUsages[(int)action] : -1;

    /// <summary>
    /// Worked out anew on each call, so another skill set in BotDifficulty also alters a wait that
    /// is already running.
    /// </summary>
    public float GetAiActionCooldown(AiAction action)
    {
        if (IsKnown(action))
            return GetStandardAiActionCooldownTime(action) * cooldownFactors[(int)action];
        DebugController.LogWarning($"Unable to calculate Cooldown for AiAction of unknown Type '{action}'!");
        return 0;
    }

    public float GetStandardAiActionCooldownTime(AiAction action)
    {
        switch (action)
        {
            case AiAction.RangeAttack:
                return BotDifficulty.SkillSet.RangeAttackCooldown;
            case AiAction.HeroSkill:
                return BotDifficulty.SkillSet.HeroSkillCooldown;
            case AiAction.Split:
                return BotDifficulty.SkillSet.SplitCooldown;
            case AiAction.PowerUp:
                return BotDifficulty.SkillSet.PowerUpCooldown;
            case AiAction.SkillCard:
                return BotDifficulty.SkillSet.SkillCardCooldown;
            case AiAction.ChangeSkillCard:
                return BotDifficulty.SkillSet.ChangeSkillCardCooldown;
            default:
                DebugController.LogWarning($"Unable Get Cooldown for AiAction of unknown Type '{action}'!");
                return 0;
        }
    }

    /// <summary>
    /// As uint a negative value becomes huge, so this also guards the lower end of the arrays.
    /// </summary>
    private static bool IsKnown(AiAction action) => (uint)action < (uint)Actions;
}
