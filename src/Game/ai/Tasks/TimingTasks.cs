namespace Marchwyn.AI;

/// <summary>The action was just done: the next one of its kind has to wait.</summary>
public sealed class ActionUpdateAiActionCooldown : ArmyAction
{
    public SharedAiAction AiAction { get; set; } = new();
    public float Factor { get; set; } = 1;

    protected override bool Act(SwarmGroupController army)
    {
        army.AiVision.OrNull()?.SetAiActionCooldown(AiAction.Value, Factor);
        return true;
    }
}

public sealed class IsAiActionCooldownOver : ArmyCondition
{
    public SharedAiAction AiAction { get; set; } = new();

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull()?.IsAiActionCooldownOver(AiAction.Value) == true;
}

public sealed class SkillLongerReadyThan : ArmyCondition
{
    public SharedAiAction AiAction { get; set; } = new();
    public float MinSecondsPassed { get; set; }

    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } eyes && Time.Now >= eyes.GetReadyTimeOfAiSkill(AiAction.Value) + MinSecondsPassed;
}

/// <summary>Rolls the dice.</summary>
public sealed class WillDoAction : BotCondition
{
    public SharedFloat Probability { get; set; } = new() { Value = 1 };

    protected override bool Holds() => Helpers.RollTwoFaceDiceWithChance(Probability.Value);
}

/// <summary>Rolls the dice: the cleverer the bot, the oftener it does the right thing.</summary>
public sealed class WillDoTheRight : ArmyCondition
{
    protected override bool Holds(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } eyes && Helpers.RollTwoFaceDiceWithChance(eyes.BotDifficulty.SkillSet.Smartness);
}
