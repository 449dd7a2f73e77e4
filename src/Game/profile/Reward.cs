namespace Marchwyn.Profile;

/// <summary>An amount of a currency or an item, used for both rewards and prices.</summary>
public sealed class Reward
{
    // public fields, because the tuning file's keys are their names
    public RewardType rewardType;
    public int rewardValue;
    public string payload = "";

    public Reward() { }

    public Reward(RewardType rewardType, int rewardValue, string payload)
    {
        this.rewardType = rewardType;
        this.rewardValue = rewardValue;
        this.payload = payload;
    }

    public RewardType RewardType
    {
        get => rewardType;
        set => rewardType = value;
    }

    public int RewardValue
    {
        get => rewardValue;
        set => rewardValue = value;
    }

    /// <summary>For an item of the shop, its product id.</summary>
    public string Payload
    {
        get => payload;
        set => payload = value;
    }

    /// <summary>Reads a saved reward; null when there is none.</summary>
    public static Reward? Parse(JSONObject? jsonReward) =>
        jsonReward is null
            ? null
            : new Reward(
                EnumNames.Parse<RewardType>(jsonReward.GetText("RewardType", "None")),
                jsonReward.GetInt("RewardValue"),
                jsonReward.GetText("Payload")
            );

    [PublicAPI]
    public RewardType GetRewardType() => rewardType;

    [PublicAPI]
    public int GetRewardValue() => rewardValue;

    [PublicAPI]
    public void SetRewardValue(int value) => rewardValue = value;

    [PublicAPI]
    public string ToRewardString() => $"RewardType: {rewardType} RewardValue: {rewardValue}";

    public JSONObject Serialize() =>
        new()
        {
            ["RewardType"] = rewardType.ToString(),
            ["RewardValue"] = rewardValue,
            ["Payload"] = payload,
        };
}
