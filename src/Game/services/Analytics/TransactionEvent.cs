/*
 * Builds a trade record step by step: the Received and Spent methods return the same event, so
 * calls can be chained, and Serialize turns the result into JSON for
 * AnalyticsController.LogAnalyticsTransaction. Both sides are collected in objects created on
 * first use, which group entries by kind. The player's level and experience are read at
 * serialization, not when the trade is built.
 */
namespace Marchwyn.Services;

/// <summary>The analytics record of a trade: what the player received, what he spent, and on which screen.</summary>
public sealed class TransactionEvent(string name, string productId, string uiLocation, bool isPurchase = false)
{
    public const string EventName = "transaction";

    /// <summary>The type of a currency that is earned by playing.</summary>
    public const string Grind = "GRIND";
    public const string Premium = "PREMIUM";

    private JSONObject? received;
    private JSONObject? spent;

    /// <summary>Whether the record lists what was spent before what was received.</summary>
    public bool IsSpentFirst { get; init; }

    public TransactionEvent ReceivedItem(string itemName, string type, int amount) =>
        Add(ref received, "items", itemName, type, amount);

    public TransactionEvent ReceivedCurrency(string currency, string type, int amount) =>
        Add(ref received, "virtualCurrencies", currency, type, amount);

    public TransactionEvent SpentCurrency(string currency, string type, int amount) =>
        Add(ref spent, "virtualCurrencies", currency, type, amount);

    /// <summary>Adds gold, rubies or globes; other rewards are left out.</summary>
    public TransactionEvent Received(Reward reward) =>
        GetCurrencyType(reward) is { } type
            ? ReceivedCurrency(reward.RewardType.ToString(), type, reward.RewardValue)
            : this;

    /// <summary>
    /// A price that is not in gold, rubies or globes adds nothing, and Serialize then reports 0
    /// gold if nothing else was spent.
    /// </summary>
    public TransactionEvent Spent(Reward price) =>
        GetCurrencyType(price) is { } type ? SpentCurrency(price.RewardType.ToString(), type, price.RewardValue) : this;

    public JSONObject Serialize()
    {
        // Gives the record a spent side in any case. The entry stays in the event, so a second
        // Serialize finds it and adds no other.
        if (spent is null)
            SpentCurrency("Gold", Grind, 0);
        var record = new JSONObject
        {
            ["transactionName"] = name,
            ["productID"] = productId,
            ["transactionType"] = isPurchase ? "PURCHASE" : "TRADE",
            ["UILocation"] = uiLocation,
            ["userLevel"] = Level.PlayerLevel,
            ["userXP"] = Level.CurrentXp,
        };
        // Sets the key ahead of productsReceived; the later assignment writes the same object
        // again.
        if (IsSpentFirst)
            record["productsSpent"] = spent;
        record["productsReceived"] = received;
        record["productsSpent"] = spent;
        return record;
    }

    private static string? GetCurrencyType(Reward reward) =>
        reward.RewardType switch
        {
            RewardType.Gold => Grind,
            RewardType.Rubies or RewardType.Globes => Premium,
            _ => null,
        };

    /// <summary>
    /// The ref lets the first entry create the field's object. Two currencies received in one trade
    /// become two entries of one "virtualCurrencies" array, while items get their own.
    /// </summary>
    private TransactionEvent Add(ref JSONObject? products, string kind, string entryName, string type, int amount)
    {
        products ??= new JSONObject();
        (products[kind] ??= JSONObject.CreateArray()).Add(
            new JSONObject
            {
                ["name"] = entryName,
                ["type"] = type,
                ["amount"] = amount,
            }
        );
        return this;
    }
}
