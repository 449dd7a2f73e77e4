/*
 * Keeps running totals of gold, rubies and money, and converts them to and from the JSON record
 * that IABController saves.
 */
namespace Marchwyn.Services;

/// <summary>The totals of everything that the shop has granted.</summary>
public sealed class InappStatistic
{
    public InappStatistic() { }

    public InappStatistic(JSONObject data)
    {
        // Read as a double and cut to a whole number. The three keys must match those that
        // Serialize writes, or saved totals are not found again.
        GoldPurchased = (int)data.GetDouble("Gold");
        RubiesPruchased = (int)data.GetDouble("Rubies");
        OverallMoneyInEuroSpend = data.GetFloat("Money");
    }

    public int GoldPurchased { get; set; }
    public int RubiesPruchased { get; set; }
    public float OverallMoneyInEuroSpend { get; set; }

    [PublicAPI]
    public static InappStatistic Deserialize(JSONObject data) => new(data);

    public JSONObject Serialize() =>
        new()
        {
            ["Gold"] = GoldPurchased,
            ["Rubies"] = RubiesPruchased,
            ["Money"] = OverallMoneyInEuroSpend,
        };

    public override string ToString() =>
        $"Gold: {GoldPurchased} | Rubies: {RubiesPruchased} | Money: {OverallMoneyInEuroSpend}€";
}
