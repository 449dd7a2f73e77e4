namespace Marchwyn.Profile;

public static class CurrencyGlobe
{
    public delegate void OnPlayerGlobesCountChangedHandler(int totalGlobes, int newAmount, bool increase);

    public static event OnPlayerGlobesCountChangedHandler? OnPlayerGlobesChanged;

    public delegate void OnPlayerNotEnoughGlobesCountHandler();

    public static event OnPlayerNotEnoughGlobesCountHandler? OnPlayerNotEnoughGlobes;

    public static int Globes
    {
        get => Preferences.GetInt("Globes", Balancing.Instance.GlobesAtStart);
        set => Preferences.Set("Globes", value);
    }

    public static bool HasEnoughGlobes(int amount, bool withDelegate)
    {
        bool hasEnough = Globes >= amount;
        if (!hasEnough && withDelegate)
            OnPlayerNotEnoughGlobes?.Invoke();
        return hasEnough;
    }

    public static void AddGlobes(int amount)
    {
        if (amount < 0)
            return;
        Globes = (int)Math.Min((long)Globes + amount, int.MaxValue);
        OnPlayerGlobesChanged?.Invoke(Globes, amount, true);
    }

    /// <summary>Spends the amount if the balance covers it.</summary>
    public static bool RemoveGlobes(int amount, SinkType sinkType)
    {
        if (amount < 0 || !HasEnoughGlobes(amount, withDelegate: true))
            return false;
        Globes -= amount;
        OnPlayerGlobesChanged?.Invoke(Globes, amount, false);
        return true;
    }

    public static void SetGlobes(int amount)
    {
        Globes = amount;
        OnPlayerGlobesChanged?.Invoke(Globes, Globes, false);
    }

    public static void ResetGlobes() => SetGlobes(0);
}
