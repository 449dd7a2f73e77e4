namespace Marchwyn.ActiveSkills;

/// <summary>
/// A skill card, or one star version of a hero's skill: what it does, what it costs, and how far the player got with it.
/// The record with id 0 stands for "there is none".
/// </summary>
public sealed partial class ActiveSkillData
{
    public int ID { get; set; }

    public int MaxHealth { get; set; }
    public int Health { get; set; }

    /// <summary>Seconds between two uses.</summary>
    public int CoolDown { get; set; }

    /// <summary>Health that one use takes.</summary>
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

    /// <summary>Globes that summoning the hero costs.</summary>
    public int ManaCost { get; set; }

    /// <summary>One more value, whose meaning the skill knows.</summary>
    public float Optional { get; set; }

    public int UnlockLevel { get; set; }
    public int UpgradePrice { get; set; }
    public RewardType UpgradeCurrency { get; set; }

    /// <summary>Rubies.</summary>
    public int UpgradeSkipPrice { get; set; }
    public int UpgradeDurationInSeconds { get; set; }
    public bool IsUpgrading { get; set; }
    public DateTime UpgradeStartTime { get; set; }
    public SkillState State { get; set; }

    /// <summary>Lent to an army for a live mission; never true in the collection.</summary>
    public bool IsTemporaryAdded { get; set; }

    /// <summary>A card of the same values, that nobody has lent.</summary>
    public ActiveSkillData CopyValues()
    {
        var copy = (ActiveSkillData)MemberwiseClone();
        copy.IsTemporaryAdded = false;
        return copy;
    }

    public bool IsEpicSkill() => Stars == 4;
}
