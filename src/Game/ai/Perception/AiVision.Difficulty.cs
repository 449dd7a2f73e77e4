namespace Marchwyn.AI;

/// <summary>How well the bot plays.</summary>
public sealed partial class AiVision
{
    /// <summary>A row of its own, taken from the tuning when the army's strength is known.</summary>
    public BotDifficulty BotDifficulty { get; set; } = new();

    public static BotDifficulty? GetBotDifficulty(AiStrength strength) =>
        Array.Find(Balancing.Instance.BotDifficulties, row => row.Strength == strength);

    /// <summary>One step up or down.</summary>
    public void BalanceAiDifficulty(bool increase)
    {
        var strength = Player.GetAdjustedAiStrength(BotDifficulty.Strength, increase);
        if (strength == BotDifficulty.Strength || !mySwarmGroupController.Exists())
            return;
        if (GetBotDifficulty(strength) is null)
        {
            DebugController.Log($" ### AiDirector: Unable to change to BotDifficulty {strength}, not found! ###");
            return;
        }
        mySwarmGroupController.UpdateBotDifficulty(strength);
        UpdateSharedVariables();
    }

    /// <summary>Tells the tree how quickly the bot reacts.</summary>
    public void UpdateSharedVariables()
    {
        if (!MainAiBehaviorTree.Exists())
            return;
        MainAiBehaviorTree.SetVariable("ReactionTimeMin", BotDifficulty.SkillSet.ReactionTimeMinMax.X);
        MainAiBehaviorTree.SetVariable("ReactionTimeMax", BotDifficulty.SkillSet.ReactionTimeMinMax.Y);
    }
}
