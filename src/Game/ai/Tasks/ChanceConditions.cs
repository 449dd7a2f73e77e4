namespace Marchwyn.AI;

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
