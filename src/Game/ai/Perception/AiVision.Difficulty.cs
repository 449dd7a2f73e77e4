/*
 * Ties the bot's timing and split rules to its current BotDifficulty. BalanceAiDifficulty moves
 * the army by a step and then hands the reaction times to the behaviour tree. Cool-down queries
 * combine the times and factors held in cooldowns with the skill set of the moment, so a new
 * difficulty also changes waits that are already running. Splits have a second clock besides,
 * lastAiSplit, which SetLastAiSplitTime sets.
 */
namespace Marchwyn.AI;

// The bot's difficulty, and the cool-downs that follow from it.
public sealed partial class AiVision
{
    private readonly AiActionCooldowns cooldowns = new();
    /// <summary>
    /// Independent of the Split entry in cooldowns: starting that cool-down doesn't move this time.
    /// </summary>
    private float lastAiSplit;

    /// <summary>The bot's own copy of the tuning row for its army's strength.</summary>
    public BotDifficulty BotDifficulty { get; set; } = new();

    /// <summary>
    /// Null when the balancing has no row for this strength.
    /// </summary>
    public static BotDifficulty? GetBotDifficulty(AiStrength strength) =>
        Balancing.Instance.BotDifficulties.Find(strength, static (row, strength) => row.Strength == strength);

    /// <summary>Raises or lowers the difficulty by one step.</summary>
    public void BalanceAiDifficulty(bool increase)
    {
        var strength = Player.GetAdjustedAiStrength(BotDifficulty.Strength, increase);
        if (strength == BotDifficulty.Strength || !mySwarmGroupController.Exists())
            return;
        // Checked before the army is touched, so a strength without a tuning row leaves the old
        // difficulty in place.
        if (GetBotDifficulty(strength) is null)
        {
            DebugController.Log($" ### AiDirector: Unable to change to BotDifficulty {strength}, not found! ###");
            return;
        }
        mySwarmGroupController.UpdateBotDifficulty(strength);
        // Reads BotDifficulty, so it has to come after the army's update.
        UpdateSharedVariables();
    }

    /// <summary>Writes the bot's reaction time to the tree's variables.</summary>
    public void UpdateSharedVariables()
    {
        if (!MainAiBehaviorTree.Exists())
            return;
        MainAiBehaviorTree.SetVariable("ReactionTimeMin", BotDifficulty.SkillSet.ReactionTimeMinMax.X);
        MainAiBehaviorTree.SetVariable("ReactionTimeMax", BotDifficulty.SkillSet.ReactionTimeMinMax.Y);
    }

    /// <summary>Starts the action's cool-down; the factor scales its length.</summary>
    public void SetAiActionCooldown(AiAction action, float factor) => cooldowns.Start(action, factor);

    public bool IsAiActionCooldownOver(AiAction action) => Time.Now >= GetReadyTimeOfAiSkill(action);

    /// <summary>
    /// An unknown action gives -1 + 0 = -1, and so counts as ready.
    /// </summary>
    public float GetReadyTimeOfAiSkill(AiAction action) => GetLastAiSkillUsage(action) + GetAiActionCooldown(action);

    public float GetLastAiSkillUsage(AiAction action) => cooldowns.GetLastUsage(action);

    public float GetAiActionCooldown(AiAction action) => cooldowns.GetSeconds(action, BotDifficulty.SkillSet);

    /// <summary>
    /// No factor applies, and the clock starts at 0: with a SplitCooldown of 8 the first split is
    /// possible at 8, not at once.
    /// </summary>
    public float GetNextPossibleAiSplitTime() => lastAiSplit + BotDifficulty.SkillSet.SplitCooldown;

    public void SetLastAiSplitTime(float time) => lastAiSplit = time;

    public int GetSplitArmyThreshold() => BotDifficulty.SkillSet.SplitSwarmStrengthThreshold;

    public bool OnlySplitArmyIfBiggestAround() => BotDifficulty.SkillSet.OnlySplitIfBiggestAround;

    [PublicAPI]
    public float GetMinEnergyPercentLeftAfterSplitRequirement() =>
        BotDifficulty.SkillSet.MinEnergyPercentLeftAfterSplit;

    [PublicAPI]
    public float GetStandardAiActionCooldownTime(AiAction action) =>
        AiActionCooldowns.GetBaseSeconds(action, BotDifficulty.SkillSet);
}
