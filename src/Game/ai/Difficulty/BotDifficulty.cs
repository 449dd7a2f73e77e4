namespace Marchwyn.AI;

/// <summary>How the bots of one strength play.</summary>
public sealed class BotDifficulty
{
    public AiStrength Strength { get; set; } = AiStrength.Easy;
    public AiSkillSet SkillSet { get; set; } = new();

    /// <summary>X to Y; X is also the level from which a player counts as this strong.</summary>
    public Vector2 NationUpgradeMinMaxLevel { get; set; }
    public Vector2 HeroUpgradeMinMaxLevel { get; set; }

    public bool SkillCardsTier1 { get; set; }
    public bool SkillCardsTier2 { get; set; }
    public bool SkillCardsTier3 { get; set; }
    public bool SkillCardsTier4 { get; set; }

    /// <summary>A deep copy, so that each bot can change its own values.</summary>
    public BotDifficulty Clone()
    {
        var copy = (BotDifficulty)MemberwiseClone();
        copy.SkillSet = SkillSet.Clone();
        return copy;
    }
}
