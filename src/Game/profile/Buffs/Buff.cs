namespace Marchwyn.Profile;

/// <summary>A boost for a match that is bought for a number of uses; the player sees it as a potion.</summary>
public sealed class Buff
{
    public string Title { get; set; } = "";

    /// <summary>A localisation term.</summary>
    public string Description { get; set; } = "";
    public int Id { get; set; }
    public BuffEffect? Effect { get; set; }
    public RewardType Currency { get; set; } = RewardType.Rubies;
    public int Price { get; set; }
    public int Usages { get; set; } = 1;

    [PublicAPI]
    public static Buff ParseBuff(JSONObject jsonBuff) =>
        new()
        {
            Title = jsonBuff.GetText("Title"),
            Description = jsonBuff.GetText("Description"),
            Id = jsonBuff.GetInt("ID"),
            Effect = jsonBuff["Effect"] is { } effect ? BuffEffect.ParseBuffEffect(effect) : null,
            Currency = EnumNames.Parse<RewardType>(jsonBuff.GetText("Currency", nameof(RewardType.Rubies))),
            Price = jsonBuff.GetInt("Price"),
            Usages = jsonBuff.GetInt("Usages", 1),
        };

    /// <summary>The label: the description without its last detail in brackets.</summary>
    [PublicAPI]
    public string BuffLoca(bool withUsageCount)
    {
        string label = Texts.Get(Description);
        if (label.IndexOf('(') >= 1)
            label = label[..(label.LastIndexOf('(') - 1)];
        if (withUsageCount)
            label += $" (x{Usages})";
        return label.Length > 0 ? label : Description;
    }
}
