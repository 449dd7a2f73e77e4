namespace Marchwyn.ActiveSkills;

/// <summary>A hero of a nation, and whether the player owns him.</summary>
public sealed partial class Hero
{
    public HeroIds Id { get; set; } = HeroIds.None;
    public string NameKey { get; set; } = "";
    public string DescriptionKey { get; set; } = "";
    public string Icon { get; set; } = "";
    public Ownership Ownership { get; set; }

    /// <summary>Bought in the shop, and so permanent.</summary>
    public bool IapUnlocked { get; set; }

    // the player levels at which the skill's versions unlock
    public int UnlockLevelOneStar { get; set; }
    public int UnlockLevelTwoStar { get; set; }
    public int UnlockLevelThreeStar { get; set; }

    /// <summary>The id of the skill version that the player chose; 0 for none.</summary>
    public int ActiveSkillDataId { get; set; }

    public int GetActiveHeroSkillDataId() => ActiveSkillDataId;

    public void UnlockHero(bool init, bool wasIAB)
    {
        Ownership = Ownership.Owning;
        IapUnlocked |= wasIAB;
    }

    public void Reset() { }

    public JSONObject SaveHero() => new();

    public void LoadHero(JSONObject json) { }

    public Hero Clone() =>
        new()
        {
            Id = Id,
            NameKey = NameKey,
            DescriptionKey = DescriptionKey,
            Icon = Icon,
            Ownership = Ownership,
        };
}
