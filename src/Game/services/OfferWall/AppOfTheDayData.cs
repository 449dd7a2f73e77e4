/*
 * Holds one offer and converts it to and from the JSON in which AppOfTheDayController stores
 * opened offers. Parse and Serialize must use the same keys, or a value would be lost between two
 * runs. Description is not stored, so it is empty in an offer that was read back.
 */
namespace Marchwyn.Services;

/// <summary>An offer of the feed.</summary>
public sealed record AppOfTheDayData
{
    /// <summary>
    /// Marks a reward type or value that validation must reject. An offer created without them
    /// holds 0, which is not this marker.
    /// </summary>
    public const int Invalid = -1;

    public string Title { get; init; } = "";
    public string URL { get; init; } = "";
    public string IconURL { get; init; } = "";
    public string OfferID { get; init; } = "";
    public string AdvertID { get; init; } = "";
    public bool ShowReward { get; init; }

    /// <summary>A <see cref="Profile.RewardType"/>, or <see cref="Invalid"/>.</summary>
    public int RewardType { get; init; }
    public int RewardValue { get; init; }
    public string Description { get; init; } = "";

    /// <summary>Ranks the offers.</summary>
    public int OfferWallPayout { get; init; }

    public static AppOfTheDayData Parse(JSONObject json) =>
        new()
        {
            AdvertID = json.GetText("advertID"),
            OfferID = json.GetText("offerID"),
            IconURL = json.GetText("iconUrl"),
            URL = json.GetText("url"),
            Title = json.GetText("title"),
            ShowReward = json.GetBool("showReward"),
            RewardType = json.GetInt("rewardType"),
            RewardValue = json.GetInt("rewardValue"),
            OfferWallPayout = json.GetInt("offerWallPayout"),
        };

    /// <summary>
    /// The two ids matter most here: after a restart they are what identifies an offer as already
    /// opened.
    /// </summary>
    public JSONObject Serialize() =>
        new()
        {
            ["advertID"] = AdvertID,
            ["offerID"] = OfferID,
            ["iconUrl"] = IconURL,
            ["url"] = URL,
            ["title"] = Title,
            ["showReward"] = ShowReward,
            ["rewardType"] = RewardType,
            ["rewardValue"] = RewardValue,
            ["offerWallPayout"] = OfferWallPayout,
        };
}
