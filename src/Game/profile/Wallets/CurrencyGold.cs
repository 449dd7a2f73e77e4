/*
 * Gives the game one static access point to the player's gold. Calls go to a private Wallet that
 * holds the rules and the storage, and the wallet answers through the two callbacks it was built
 * with, which raise the events declared here. Spending and affordability checks can raise the
 * shortage event.
 */
namespace Marchwyn.Profile;

public static class CurrencyGold
{
    private static readonly Wallet Wallet = new(
        RewardType.Gold,
        static () => Balancing.Instance.GoldAtStart,
        static (total, amount, increase) =>
            SafeCall.Raise(nameof(CurrencyGold), OnPlayerGoldChanged, handler => handler(total, amount, increase)),
        static () => OnPlayerNotEnoughGold?.Invoke()
    );

    public delegate void OnPlayerGoldCountChangedHandler(int totalGold, int newAmount, bool increase);

    /// <summary>
    /// newAmount is the amount moved for AddGold and RemoveGold, but the new total for SetGold,
    /// ResetGold and LoadFromCloud.
    /// </summary>
    public static event OnPlayerGoldCountChangedHandler? OnPlayerGoldChanged;

    public delegate void OnPlayerNotEnoughGoldCountHandler();

    public static event OnPlayerNotEnoughGoldCountHandler? OnPlayerNotEnoughGold;

    /// <summary>Setting it raises no event.</summary>
    public static int Gold
    {
        get => Wallet.Balance;
        set => Wallet.Balance = value;
    }

    public static bool HasEnoughGold(int amount, bool withDelegate) => Wallet.HasEnough(amount, withDelegate);

    public static void AddGold(int amount) => Wallet.Add(amount);

    /// <summary>Spends the amount if the balance covers it.</summary>
    public static bool RemoveGold(int amount, SinkType sinkType) => Wallet.Remove(amount, sinkType);

    public static void SetGold(int amount) => Wallet.Set(amount);

    public static void ResetGold() => Wallet.Set(0);

    public static void LoadFromCloud(JSONObject json) => Wallet.Load(json);
}
