namespace Marchwyn.Modes;

/// <summary>An amount of a currency or a card: a possible content of a chest, or one that was drawn.</summary>
public sealed class ChestItem
{
    private int? pendingTicket;

    public string Name { get; set; } = "";

    /// <summary>For a card, its id; without one, a random chest draws any card of one star.</summary>
    public string ProductID { get; set; } = "";
    public RewardType ItemType { get; set; }

    /// <summary>The weight in the draw.</summary>
    public int Probability { get; set; }
    public int MinValue { get; set; }

    /// <summary>Excluded from the range, unless it equals <see cref="MinValue"/>.</summary>
    public int MaxValue { get; set; }

    /// <summary>The amount drawn; 0 before the draw.</summary>
    public int RndValue { get; set; }

    /// <summary>The card's id; 0 if <see cref="ProductID"/> is not a number.</summary>
    public int SkillId => int.TryParse(ProductID, out int id) ? id : 0;

    internal bool IsAnyCard => ItemType == RewardType.Skill && ProductID == "";

    public bool IsCurrency() => ItemType is RewardType.Gold or RewardType.Rubies or RewardType.Globes;

    /// <summary>The card; null for anything else.</summary>
    public ActiveSkillData? FindSkill() =>
        ItemType == RewardType.Skill && SkillCardSet.IsCardId(SkillId)
            ? SkillCardController.Instance.GetSkillDataById(SkillId)
            : null;

    public void SetRandomValue() => RndValue = RandomNumbers.Shared.Range(MinValue, MaxValue);

    [PublicAPI]
    public void SetRandomValue(int randomValue) => RndValue = randomValue;

    /// <summary>A copy that is not reserved.</summary>
    public ChestItem Clone()
    {
        var copy = (ChestItem)MemberwiseClone();
        copy.pendingTicket = null;
        return copy;
    }

    /// <summary>
    /// Saves the item as earned. From now on it is granted exactly once: by the first
    /// <see cref="GiveContentToPlayer"/>, or else with the other <see cref="PendingRewards"/>.
    /// </summary>
    public void Reserve()
    {
        if (pendingTicket is null && ToReward() is { } reward)
            pendingTicket = PendingRewards.Add(reward);
    }

    public void GiveContentToPlayer()
    {
        if (pendingTicket is { } ticket)
            PendingRewards.Grant(ticket);
        else if (ToReward() is { } reward)
            SaveController.Commit(() => PendingRewards.Grant(PendingRewards.Add(reward)));
        else
            DebugController.Log($"{ItemType} not integrated!");
    }

    /// <summary>What is wrong with this item as a chest's content, if anything.</summary>
    internal string? FindError()
    {
        if (Probability < 0)
            return $"probability is {Probability}, expected at least 0";
        if (ItemType == RewardType.Skill)
            return IsAnyCard || SkillCardSet.IsCardId(SkillId)
                ? null
                : $"productID is \"{ProductID}\", expected the id of a card";
        if (!IsCurrency())
            return $"itemType is {ItemType}, expected Gold, Rubies, Globes or Skill";
        return MinValue < 1 || MaxValue < MinValue
            ? $"the amount is {MinValue} to {MaxValue}, expected a rising range from at least 1"
            : null;
    }

    private Reward? ToReward()
    {
        if (ItemType == RewardType.Skill)
            return new Reward(ItemType, 1, $"{SkillId}");
        if (!IsCurrency())
            return null;
        if (RndValue == 0)
            SetRandomValue();
        return new Reward(ItemType, RndValue, "");
    }
}
