namespace Marchwyn.Modes;

/// <summary>A kind of chest: how long it takes to open, and what it can hold.</summary>
[ContentFolder("chests")]
public sealed class Chest : IValidatable
{
    private const int TotalWeight = 100;

    public enum ChestType
    {
        None,
        Wood,
        Bronze,
        Silver,
        Gold,
        Epic,
        Tutorial,
        Legendary,
    }

    // a field, because the enumeration has the property's name
    public ChestType chestType;

    public int OpenDurationInSec { get; set; }

    /// <summary>The number of draws; for a fixed chest, the number of its items.</summary>
    public int ItemAmount { get; set; }

    /// <summary>Anything but gold means rubies.</summary>
    public RewardType SkipCurrency { get; set; } = RewardType.Rubies;

    /// <summary>The price of skipping the whole opening time.</summary>
    public int SkipPrice { get; set; }

    /// <summary>A chest that is not random gives each of its items once.</summary>
    public bool IsRandomChest { get; set; } = true;
    public List<ChestItem> ChestItems { get; set; } = [];

    // the chances, in percent, that a card comes out three, two or one tier higher
    public int ChanceForEpicSkill { get; set; } = 2;
    public int ChanceForGoldSkill { get; set; } = 10;
    public int ChanceForSilverSkill { get; set; } = 20;

    private int[] TierChances => [ChanceForSilverSkill, ChanceForGoldSkill, ChanceForEpicSkill];

    /// <summary>
    /// Draws a content, as copies with their amounts. To give it to the player, use
    /// <see cref="ChestController.OpenChest"/>, which also saves it.
    /// </summary>
    public List<ChestItem> GetRandomChestContent()
    {
        var content = IsRandomChest ? DrawItems() : ChestItems.ConvertAll(static item => item.Clone());
        content.ForEach(static item => item.SetRandomValue());
        return content;
    }

    /// <summary>Draws the content of a chest that was bought: never the currency of its price alone.</summary>
    public List<ChestItem> GetRandomChestContent(RewardType price)
    {
        var content = GetRandomChestContent();
        if (ChestItems.Exists(item => item.ItemType != price && item.Probability > 0))
            while (content.TrueForAll(item => item.ItemType == price))
                content[^1] = GetRandomChestContent()[0];
        return content;
    }

    /// <summary>A copy of the card item, by chance of a higher tier that the player has unlocked.</summary>
    public ChestItem GetRandomUnlockSkill(ChestItem item)
    {
        int cardId = item.IsAnyCard ? DrawCard() : item.SkillId;
        // the tiers of a card have consecutive ids
        int[] weights = [.. TierChances.Select((chance, index) => IsUnlocked(cardId + index + 1) ? chance : 0)];
        int lift = CreatePicker([TotalWeight - weights.Sum(), .. weights]).Next();
        var lifted = item.Clone();
        lifted.ProductID = $"{cardId + lift}";
        return lifted;
    }

    public bool CheckProbabilities() => ChestItems.Sum(static item => item.Probability) == TotalWeight;

    (object, string)? IValidatable.FindError()
    {
        foreach (var item in ChestItems)
            if (item.FindError() is { } itemError)
                return (item, itemError);
        return FindError() is { } error ? (this, error) : null;
    }

    private static int DrawCard()
    {
        int[] cards = [.. SkillCardSet.OneStarCards];
        return cards[RandomNumbers.Shared.Range(0, cards.Length)];
    }

    private static bool IsUnlocked(int skillId) =>
        SkillCardController.Instance.GetSkillDataById(skillId) is var card
        && card.ID == skillId
        && card.IsSkillUnlocked();

    /// <summary>Picks an index of the weights.</summary>
    private static WeightedRandom<int> CreatePicker(IEnumerable<int> weights) =>
        new([.. weights.Select(static (weight, index) => new WeightedRandomItem<int>(index, weight))], TotalWeight);

    private List<ChestItem> DrawItems()
    {
        var picker = CreatePicker(ChestItems.Select(static item => item.Probability));
        var items = new List<ChestItem>();
        for (int i = 0; i < ItemAmount; i++)
        {
            var item = ChestItems[picker.Next()];
            items.Add(item.ItemType == RewardType.Skill ? GetRandomUnlockSkill(item) : item.Clone());
        }
        return items;
    }

    private string? FindError()
    {
        if (chestType == ChestType.None || OpenDurationInSec < 1 || ItemAmount < 1 || SkipPrice < 1)
            return "expected a chestType, and an openDurationInSec, itemAmount and skipPrice of at least 1";
        if (!IsRandomChest && ItemAmount != ChestItems.Count)
            return $"itemAmount is {ItemAmount}, expected {ChestItems.Count}: a fixed chest gives all its items";
        if (!IsRandomChest && ChestItems.Exists(static item => item.IsAnyCard))
            return "a card has no productID, expected one: a fixed chest draws nothing";
        if (IsRandomChest && !CheckProbabilities())
            return $"the probabilities add up to {ChestItems.Sum(static item => item.Probability)}, expected {TotalWeight}";
        if (TierChances.Min() < 0 || TierChances.Sum() > TotalWeight)
            return $"the tier chances are {string.Join(", ", TierChances)}, expected 0 to {TotalWeight} together";
        return null;
    }
}
