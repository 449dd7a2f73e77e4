namespace Marchwyn.AI;

/// <summary>Succeeds with the given probability.</summary>
public sealed class WillDoAction : BotCondition
{
    public SharedFloat Probability { get; set; } = new() { Value = 1 };

    protected override bool IsMet() => Helpers.RollTwoFaceDiceWithChance(Probability.Value);
}

/// <summary>Succeeds with the bot's smartness as the probability.</summary>
public sealed class WillDoTheRight : ArmyCondition
{
    protected override bool IsMet(SwarmGroupController army) =>
        army.AiVision.OrNull() is { } vision
        && Helpers.RollTwoFaceDiceWithChance(vision.BotDifficulty.SkillSet.Smartness);
}
