namespace Marchwyn.Profile;

public static class CurrencyRuby
{
    public delegate void OnPlayerRubyCountChangedHandler(int totalRubies, int newAmount, bool increase);

    public static event OnPlayerRubyCountChangedHandler? OnPlayerRubiesChanged;

    public delegate void OnPlayerNotEnoughRubyCountHandler();

    public static event OnPlayerNotEnoughRubyCountHandler? OnPlayerNotEnoughRuby;

    public static int Rubies
    {
        get => Preferences.GetInt("Rubies", Balancing.Instance.RubiesAtStart);
        set => Preferences.Set("Rubies", value);
    }

    public static bool HasEnoughRubies(int amount, bool withDelegate)
    {
        bool hasEnough = Rubies >= amount;
        if (!hasEnough && withDelegate)
            OnPlayerNotEnoughRuby?.Invoke();
        return hasEnough;
    }

    public static void AddRubies(int amount)
    {
        if (amount < 0)
            return;
        Rubies = (int)Math.Min((long)Rubies + amount, int.MaxValue);
        OnPlayerRubiesChanged?.Invoke(Rubies, amount, true);
    }

    /// <summary>Spends the amount if the balance covers it.</summary>
    public static bool RemoveRubies(int amount, SinkType sinkType)
    {
        if (amount < 0 || !HasEnoughRubies(amount, withDelegate: true))
            return false;
        Rubies -= amount;
        OnPlayerRubiesChanged?.Invoke(Rubies, amount, false);
        return true;
    }

    public static void SetRubies(int amount)
    {
        Rubies = amount;
        OnPlayerRubiesChanged?.Invoke(Rubies, Rubies, false);
    }

    public static void ResetRubies() => SetRubies(0);
}
