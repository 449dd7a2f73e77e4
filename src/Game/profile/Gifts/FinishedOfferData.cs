namespace Marchwyn.Profile;

/// <summary>A gift from the backend. Two are equal when their transaction ids are.</summary>
public sealed class FinishedOfferData : IEquatable<FinishedOfferData>
{
    public const string NoCurrency = "none";

    /// <summary>A gift that is made on this device, with an id of its own.</summary>
    public FinishedOfferData(string type, int reward, string currency)
        : this($"{Time.ExactReal + RandomNumbers.Shared.Value}", type, reward, currency) { }

    private FinishedOfferData(string transactionId, string type, int amount, string currency) =>
        (TransactionId, Type, Amount, Currency) = (transactionId, type, amount, currency);

    public string TransactionId { get; }
    public int Amount { get; }
    public string Type { get; }
    public string Currency { get; }

    public RewardType RewardType =>
        Currency switch
        {
            "gold" => RewardType.Gold,
            "globes" => RewardType.Globes,
            "gems" => RewardType.Rubies,
            _ => RewardType.None,
        };

    /// <summary>Null for a record without an id or a type.</summary>
    public static FinishedOfferData? ParseFinishedOfferData(JSONObject json)
    {
        var gift = new FinishedOfferData(
            json.GetText("transactionId"),
            json.GetText("type"),
            json.GetInt("amount"),
            json.GetText("currency", NoCurrency)
        );
        return gift.TransactionId.Length > 0 && gift.Type.Length > 0 ? gift : null;
    }

    public JSONObject Save() =>
        new()
        {
            ["transactionId"] = TransactionId,
            ["amount"] = Amount,
            ["type"] = Type,
            ["currency"] = Currency,
        };

    public bool Equals(FinishedOfferData? other) => TransactionId == other?.TransactionId;

    public override bool Equals(object? obj) => Equals(obj as FinishedOfferData);

    public override int GetHashCode() => TransactionId.Length == 0 ? 0 : (int)TextHash.Of(TransactionId);
}
