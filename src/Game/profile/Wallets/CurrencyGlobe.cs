/*
 * Offers the globes balance as static members that pass their work to one private Wallet. The
 * wallet is given the reward type, the starting amount and the callbacks through which it raises
 * this class's events.
 */
namespace Marchwyn.Profile;

public static class CurrencyGlobe
{
    /// <summary>
    /// The lambdas look up the tuning and the event's subscribers at the time of the call, so
    /// neither has to exist when this class is initialised.
    /// </summary>
    private static readonly Wallet Wallet = new(
        RewardType.Globes,
        static () => Balancing.Instance.GlobesAtStart,
        static (total, amount, increase) =>
            SafeCall.Raise(nameof(CurrencyGlobe), OnPlayerGlobesChanged, handler => handler(total, amount, increase)),
        static () => OnPlayerNotEnoughGlobes?.Invoke()
    );

    public delegate void OnPlayerGlobesCountChangedHandler(int totalGlobes, int newAmount, bool increase);

    public static event OnPlayerGlobesCountChangedHandler? OnPlayerGlobesChanged;

    public delegate void OnPlayerNotEnoughGlobesCountHandler();

    public static event OnPlayerNotEnoughGlobesCountHandler? OnPlayerNotEnoughGlobes;

    /// <summary>Setting it raises no event.</summary>
    public static int Globes
    {
        get => Wallet.Balance;
        set => Wallet.Balance = value;
    }

    public static bool HasEnoughGlobes(int amount, bool withDelegate) => Wallet.HasEnough(amount, withDelegate);

    public static void AddGlobes(int amount) => Wallet.Add(amount);

    /// <summary>Spends the amount if the balance covers it.</summary>
    public static bool RemoveGlobes(int amount, SinkType sinkType) => Wallet.Remove(amount, sinkType);

    public static void SetGlobes(int amount) => Wallet.Set(amount);

    /// <summary>
    /// Sets the balance to 0, not to the starting amount from the tuning.
    /// </summary>
    public static void ResetGlobes() => Wallet.Set(0);

    public static void LoadFromCloud(JSONObject json) => Wallet.Load(json);
}
