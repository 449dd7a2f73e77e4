namespace Marchwyn.Profile;

/// <summary>The player's level. It lives in the preferences and nowhere else.</summary>
public static class Level
{
    private const int FirstLevel = 6;

    public delegate void OnLevelUpHandler(int level);

    /// <summary>On every change of the level.</summary>
    public static event OnLevelUpHandler? OnLevelUp;

    public static int PlayerLevel
    {
        get => Preferences.GetInt("PlayerLevel", FirstLevel);
        set
        {
            Preferences.Set("PlayerLevel", value);
            OnLevelUp?.Invoke(value);
        }
    }

    /// <summary>Experience within the level.</summary>
    public static int CurrentXp
    {
        get => Preferences.GetInt("XP");
        set => Preferences.Set("XP", value);
    }

    public static int PrestigeLevel
    {
        get => Preferences.GetInt("PrestigeLevel");
        set => Preferences.Set("PrestigeLevel", value);
    }

    public static int GetRequiredXpForLevel(int lv) => (int)MathF.Round(Balancing.Instance.PlayerLevelXpCurve.At(lv));

    public static int GetXpAmountForLevelUp() => GetRequiredXpForLevel(PlayerLevel) - CurrentXp;

    public static void AddXp(int amount)
    {
        CurrentXp += amount;
        while (PlayerLevel < Balancing.Instance.MaxPlayerLevel && GetXpAmountForLevelUp() <= 0)
        {
            CurrentXp -= GetRequiredXpForLevel(PlayerLevel);
            PlayerLevel++;
        }
    }

    public static void ResetLevel()
    {
        PlayerLevel = 1;
        PrestigeLevel = 0;
        CurrentXp = 0;
    }
}
