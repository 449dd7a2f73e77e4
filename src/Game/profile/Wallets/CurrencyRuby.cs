/*
 * Keeps the ruby balance reachable from static code by pairing one Wallet, keyed by
 * RewardType.Rubies, with the ruby events. A change runs from a method here into the wallet, which
 * stores the new balance first and then calls back to raise OnPlayerRubiesChanged.
 */
namespace Marchwyn.Profile;

public static class CurrencyRuby
{
    /// <summary>
    /// The lambdas run at each call, so the start amount is looked up late and handlers subscribed
    /// after this field was set are still reached.
    /// </summary>
    private static readonly Wallet Wallet = new(
        RewardType.Rubies,
        static () => Balancing.Instance.RubiesAtStart,
        static (total, amount, increase) =>
            SafeCall.Raise(nameof(CurrencyRuby), OnPlayerRubiesChanged, handler => handler(total, amount, increase)),
        static () => OnPlayerNotEnoughRuby?.Invoke()
    );

    public delegate void OnPlayerRubyCountChangedHandler(int totalRubies, int newAmount, bool increase);

    public static event OnPlayerRubyCountChangedHandler? OnPlayerRubiesChanged;

    public delegate void OnPlayerNotEnoughRubyCountHandler();

    public static event OnPlayerNotEnoughRubyCountHandler? OnPlayerNotEnoughRuby;

    /// <summary>Setting it raises no event.</summary>
    public static int Rubies
    {
        get => Wallet.Balance;
        set => Wallet.Balance = value;
    }

    public static bool HasEnoughRubies(int amount, bool withDelegate) => Wallet.HasEnough(amount, withDelegate);

    public static void AddRubies(int amount) => Wallet.Add(amount);

    /// <summary>Spends the amount if the balance covers it.</summary>
    public static bool RemoveRubies(int amount, SinkType sinkType) => Wallet.Remove(amount, sinkType);

    public static void SetRubies(int amount) => Wallet.Set(amount);

    public static void ResetRubies() => Wallet.Set(0);

    public static void LoadFromCloud(JSONObject json) => Wallet.Load(json);
}
