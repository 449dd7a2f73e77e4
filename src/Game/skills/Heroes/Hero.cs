namespace Marchwyn.ActiveSkills;

/// <summary>A hero of a nation, and whether the player owns him.</summary>
public sealed partial class Hero
{
    private int activeSkillDataId;
    private bool speech;

    public HeroSounds.HeroSoundSet? HeroSoundSet { get; set; }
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
    public int GetActiveHeroSkillDataId() => activeSkillDataId;

    public void SetActiveHeroSkillDataId(int skillDataId) => activeSkillDataId = skillDataId;

    /// <summary>The most stars that the player's level allows; 0 while the hero is locked.</summary>
    public int GetHeighestUnlockedVersion() =>
        Level.PlayerLevel switch
        {
            var level when level >= UnlockLevelThreeStar => 3,
            var level when level >= UnlockLevelTwoStar => 2,
            var level when level >= UnlockLevelOneStar => 1,
            _ => 0,
        };

    public void UnlockHero(bool init, bool wasIAB)
    {
        Ownership = Ownership.Owning;
        IapUnlocked |= wasIAB;
    }

    public void SetBought() => Ownership = Ownership.Owning;

    /// <summary>Whether the player has seen the hero's introduction.</summary>
    [PublicAPI]
    public bool HasSeenSpeech() => speech;

    [PublicAPI]
    public void SetSpeechSeen() => speech = true;

    /// <summary>The chosen skill version stays.</summary>
    public void Reset()
    {
        Ownership = Ownership.Open;
        IapUnlocked = false;
        speech = false;
    }

    [PublicAPI]
    public void ResetPurchasedState() => IapUnlocked = false;

    /// <summary>A copy for an army: the content and the ownership, without the player's other progress.</summary>
    public Hero Clone()
    {
        var copy = (Hero)MemberwiseClone();
        copy.Reset();
        copy.activeSkillDataId = 0;
        copy.Ownership = Ownership;
        return copy;
    }

    public JSONObject SaveHero() =>
        new()
        {
            ["ID"] = (int)Id,
            ["Ownership"] = (int)Ownership,
            ["IapUnlocked"] = IapUnlocked,
            ["ActiveSkillDataId"] = activeSkillDataId,
            ["Speech"] = speech,
        };

    public void LoadHero(JSONObject json)
    {
        Ownership = json.GetInt("Ownership") == (int)Ownership.Owning ? Ownership.Owning : Ownership.Open;
        IapUnlocked = json.GetBool("IapUnlocked");
        activeSkillDataId = json.GetInt("ActiveSkillDataId");
        speech = json.GetBool("Speech");
    }

    public void PlayHeroSkillSound() => Play(HeroSoundSet?.Skill);

    [PublicAPI]
    public void PlayHeroEquiptSound() => Play(HeroSoundSet?.Equipt);

    [PublicAPI]
    public void PlayHeroSelectedSound() => Play(HeroSoundSet?.Selected);

    [PublicAPI]
    public void PlayHeroLevelUpSound() => Play(HeroSoundSet?.LevelUp);

    public void PlayHeroMoveOrderSound()
    {
        if (HeroSoundSet?.MoveOrders is { Length: > 0 } orders)
            Play(orders[RandomNumbers.Shared.Range(0, orders.Length)]);
    }

    private static void Play(SoundId? sound)
    {
        if (sound is { } id)
            AudioLocator.GetAudio().PlaySound(id);
    }
}
