namespace Marchwyn.ActiveSkills;

/// <summary>
/// A skill card, or one star version of a hero's skill: its effect, its cost and the player's progress. The record with
/// id 0 means "none".
/// </summary>
public sealed partial class ActiveSkillData
{
    public int ID { get; set; }

    public int MaxHealth { get; set; }
    public int Health { get; set; }

    /// <summary>Seconds between two uses.</summary>
    public int CoolDown { get; set; }

    /// <summary>The card health that one use costs.</summary>
    public int UsageCost { get; set; }
    public int Damage { get; set; }

    /// <summary>Seconds.</summary>
    public int Duration { get; set; }
    public float Speed { get; set; }
    public ActiveSkillType SkillType { get; set; }

    /// <summary>1 to 4; 4 is epic.</summary>
    public int Stars { get; set; }

    /// <summary>How many the player owns.</summary>
    public int Amount { get; set; }

    /// <summary>The price of summoning the hero, in globes.</summary>
    public int ManaCost { get; set; }

    /// <summary>An additional, skill-specific value.</summary>
    public float Optional { get; set; }

    public int UnlockLevel { get; set; }
    public int UpgradePrice { get; set; }
    public RewardType UpgradeCurrency { get; set; }

    /// <summary>In rubies.</summary>
    public int UpgradeSkipPrice { get; set; }
    public int UpgradeDurationInSeconds { get; set; }
    public bool IsUpgrading { get; set; }
    public DateTime UpgradeStartTime { get; set; }
    public SkillState State { get; set; }

    /// <summary>Lent to an army for a live mission; never true in the collection.</summary>
    public bool IsTemporaryAdded { get; set; }

    /// <summary>A copy that is not marked as lent.</summary>
    public ActiveSkillData CopyValues()
    {
        var copy = (ActiveSkillData)MemberwiseClone();
        copy.IsTemporaryAdded = false;
        return copy;
    }

    public bool IsEpicSkill() => Stars == 4;
}
