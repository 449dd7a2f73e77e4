namespace Marchwyn.Profile;

/// <summary>An item of the shop that is offered for a limited time. A new instance is the empty offer.</summary>
public sealed class SpecialOffer
{
    public SpecialOfferType Type { get; set; } = SpecialOfferType.RewardedVideo;
    public DateTime EndTime { get; set; }

    /// <summary>The offered item.</summary>
    public Reward Reward { get; set; } = new();

    /// <summary>The price; the starter package has none here and costs what the catalogue says.</summary>
    public Reward Currency { get; set; } = new();

    public TimeSpan Duration =>
        TimeSpan.FromMinutes(
            Type == SpecialOfferType.Hero
                ? Balancing.Instance.HeroOfferDurationInMinutes
                : Balancing.Instance.StarterPackageOfferDurationInMinutes
        );

    /// <summary>Zero after the end.</summary>
    public TimeSpan TimeLeft
    {
        get
        {
            if (IsNull())
                return TimeSpan.Zero;
            var (start, now) = (EndTime - Duration, CountdownClock.Now);
            // only the end is saved: if new tuning has shortened the offers, the start that follows from it is no real one
            var left = start > now ? EndTime - now : CountdownClock.GetTimeLeft(start, Duration);
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>An incomplete record gives an empty offer; an unknown type name throws.</summary>
    public static SpecialOffer Parse(JSONObject? json)
    {
        var offer = new SpecialOffer();
        if (json is null || SavedTime.Find(json, "EndTime") is not { } endTime)
            return offer;
        offer.EndTime = endTime;
        if (ParseReward(json, "Reward") is not { } reward)
            return offer;
        offer.Reward = reward;
        if (ParseReward(json, "Currency") is not { } price)
            return offer;
        offer.Currency = price;
        offer.Type = Enum.Parse<SpecialOfferType>(json.GetText("Type", nameof(SpecialOfferType.RewardedVideo)));
        return offer;
    }

    public bool IsNull() => Type == SpecialOfferType.RewardedVideo || EndTime == default;

    public bool HasEnded() => TimeLeft == TimeSpan.Zero;

    /// <summary>The offered hero; -1 for any other offer.</summary>
    public int GetHeroId()
    {
        if (Type != SpecialOfferType.Hero)
            return (int)Hero.HeroIds.None;
        if (IABController.Instance.GetIabResultFromProductId(GetProductId()) is { HeroIds: [int heroId, ..] })
            return heroId;
        DebugController.LogWarning(
            $"Unable to get HeroId from SpecialOffers Payload, because no IabResult for ProductId '{GetProductId()}' found!"
        );
        return (int)Hero.HeroIds.None;
    }

    public int GetPrice() => Currency.RewardValue;

    [PublicAPI]
    public RewardType GetCurrency() => Currency.RewardType;

    public string GetProductId() => Reward.Payload;

    public JSONObject Serialize() =>
        new()
        {
            ["EndTime"] = Helpers.UnixTimestampFromDateTime(EndTime),
            ["Reward"] = Reward.Serialize(),
            ["Currency"] = Currency.Serialize(),
            ["Type"] = Type.ToString(),
        };

    private static Reward? ParseReward(JSONObject json, string field)
    {
        if (json[field] is { IsNull: false } record)
            return Reward.Parse(record);
        string problem = json.Has(field) ? "is null" : "not exists";
        DebugController.LogWarning($"Error while parsing SpecialOffer-JSON, Field '{field}' {problem}!");
        return null;
    }
}
