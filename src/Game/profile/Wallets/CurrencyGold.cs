namespace Marchwyn.Profile;

public static class CurrencyGold
{
    public delegate void OnPlayerGoldCountChangedHandler(int totalGold, int newAmount, bool increase);

    public static event OnPlayerGoldCountChangedHandler? OnPlayerGoldChanged;

    public delegate void OnPlayerNotEnoughGoldCountHandler();

    public static event OnPlayerNotEnoughGoldCountHandler? OnPlayerNotEnoughGold;

    public static int Gold
    {
        get => Preferences.GetInt("Gold", Balancing.Instance.GoldAtStart);
        set => Preferences.Set("Gold", value);
    }

    public static bool HasEnoughGold(int amount, bool withDelegate)
    {
        bool hasEnough = Gold >= amount;
        if (!hasEnough && withDelegate)
            OnPlayerNotEnoughGold?.Invoke();
        return hasEnough;
    }

    public static void AddGold(int amount)
    {
        if (amount < 0)
            return;
        Gold = (int)Math.Min((long)Gold + amount, int.MaxValue);
        OnPlayerGoldChanged?.Invoke(Gold, amount, true);
    }

    /// <summary>Spends the amount if the balance covers it.</summary>
    public static bool RemoveGold(int amount, SinkType sinkType)
    {
        if (amount < 0 || !HasEnoughGold(amount, withDelegate: true))
            return false;
        Gold -= amount;
        OnPlayerGoldChanged?.Invoke(Gold, amount, false);
        return true;
    }

    public static void SetGold(int amount)
    {
        Gold = amount;
        OnPlayerGoldChanged?.Invoke(Gold, Gold, false);
    }

    public static void ResetGold() => SetGold(0);
}
