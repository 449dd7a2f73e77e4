namespace Marchwyn.ActiveSkills;

/// <summary>
/// A skill card, or one star version of a hero's skill: its effect, its cost and the player's progress. The record with
/// id 0 means "none".
/// </summary>
public sealed partial class ActiveSkillData
{
    public const int EpicStars = 4;

    private const int TutorialUpgradeSeconds = 7200;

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

    /// <summary>The tutorial's upgrade is long, so that it teaches skipping.</summary>
    public TimeSpan UpgradeDuration =>
        TimeSpan.FromSeconds(
            TutorialController.Instance.IsInTutorial ? TutorialUpgradeSeconds : UpgradeDurationInSeconds
        );

    /// <summary>The localisation terms of the name and the description.</summary>
    public string TitleTerm => $"SkillCard.{ID}.Title";
    public string DescriptionTerm => $"SkillCard.{ID}.Description";

    public ActiveSkillData CopyValues() => (ActiveSkillData)MemberwiseClone();

    /// <summary>A single copy in full health, for a widget that shows the card rather than the player's stock.</summary>
    public ActiveSkillData CopyForDisplay()
    {
        var copy = CopyValues();
        (copy.Amount, copy.Health, copy.IsUpgrading) = (1, MaxHealth, false);
        return copy;
    }

    public bool IsEpicSkill() => Stars == EpicStars;

    public bool IsSkillUnlocked() => Level.PlayerLevel >= UnlockLevel;

    public void CheckSkillState(int level)
    {
        if (State == SkillState.Locked && level >= UnlockLevel)
            State = SkillState.IsNew;
    }

    /// <summary>The player owns this card, and has not seen it among his cards yet.</summary>
    public bool IsNewInCollection => State == SkillState.IsNew && Amount > 0;

    public void SetSeen()
    {
        if (State != SkillState.IsNew)
            return;
        State = SkillState.IsSeen;
        SaveController.RequestSave();
    }

    /// <summary>Call it in the commit that takes the price.</summary>
    public void StartSkillUpgrade()
    {
        IsUpgrading = true;
        UpgradeStartTime = CountdownClock.Now;
    }

    /// <summary>Negative once the time is over.</summary>
    public TimeSpan GetUpgradeTimeLeft() => CountdownClock.GetTimeLeft(UpgradeStartTime, UpgradeDuration);

    /// <summary>From 0 at the upgrade's start to 1 at its end.</summary>
    public float GetUpgradeProgress() =>
        (float)Math.Clamp(1 - GetUpgradeTimeLeft().TotalSeconds / Math.Max(UpgradeDuration.TotalSeconds, 1), 0, 1);

    [PublicAPI]
    public bool CheckUpgradeFinished() => GetUpgradeTimeLeft() <= TimeSpan.Zero && FinishUpgrade();

    public bool FinishUpgrade()
    {
        IsUpgrading = false;
        return true;
    }

    /// <summary>The wear of one use; true if it broke the card, in which case the next copy starts fresh.</summary>
    public bool ReduceSkillHealth()
    {
        if (Health > UsageCost)
        {
            Health -= UsageCost;
            return false;
        }
        Amount = Math.Max(Amount - 1, 0);
        Health = MaxHealth;
        return true;
    }

    public void AddSkillHealth(float value) => Health = (int)Math.Clamp(MathF.Round(Health + value), 0, MaxHealth);

    /// <summary>The bonus for a kill.</summary>
    public void RestoreHealth() => AddSkillHealth(Balancing.Instance.SkillHealthGainPerKill);

    public void SetSkillHealthToMaxValue() => Health = MaxHealth;

    public float GetCurrentHealthProgress() => (float)Health / MaxHealth;

    [PublicAPI]
    public bool IsSkillHealthFullyRecovered() => MathF.Round(GetCurrentHealthProgress() * 100) > 99;

    /// <summary>The share of the full repair price that matches the missing health, rounded up.</summary>
    public Reward GetRepairCosts()
    {
        var fullPrice = Stars switch
        {
            1 => Balancing.Instance.SkillCard1StarRepairCosts,
            2 => Balancing.Instance.SkillCard2StarRepairCosts,
            _ => Balancing.Instance.SkillCard3StarRepairCosts,
        };
        // multiplied first, so that a rounding error cannot add a coin
        double price = MaxHealth > 0 ? (double)fullPrice.RewardValue * (MaxHealth - Health) / MaxHealth : 0;
        return new Reward(fullPrice.RewardType, (int)Math.Ceiling(price), "");
    }

    public void Reset()
    {
        Health = MaxHealth;
        Amount = 0;
        IsUpgrading = false;
        State = SkillState.Locked;
    }

    public JSONObject SerializeSaveData()
    {
        var entry = new JSONObject
        {
            ["ID"] = ID,
            ["Health"] = Health,
            ["Amount"] = Amount,
            ["State"] = (int)State,
        };
        if (IsUpgrading)
        {
            entry["IsUpgrading"] = true;
            entry["UpgradeStartTime"] = Helpers.UnixTimestampFromDateTime(UpgradeStartTime);
        }
        return entry;
    }

    /// <summary>Reads a card's saved entry; values out of range are clamped.</summary>
    internal void LoadProgress(JSONObject entry)
    {
        Health = Math.Clamp(entry.GetInt("Health", MaxHealth), 0, MaxHealth);
        Amount = Math.Max(entry.GetInt("Amount"), 0);
        IsUpgrading = entry.GetBool("IsUpgrading");
        if (IsUpgrading)
            UpgradeStartTime = SavedTime.Find(entry, "UpgradeStartTime") ?? DateTime.UnixEpoch;
        LoadState(entry);
    }

    internal void LoadState(JSONObject entry) =>
        State = (SkillState)Math.Clamp(entry.GetInt("State"), (int)SkillState.Locked, (int)SkillState.IsSeen);
}
