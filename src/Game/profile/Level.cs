namespace Marchwyn.Profile;

/// <summary>The player's level, stored only in the preferences.</summary>
public static class Level
{
    private const int DefaultLevel = 6;

    public delegate void OnLevelUpHandler(int level);

    /// <summary>Raised whenever the level is set.</summary>
    public static event OnLevelUpHandler? OnLevelUp;

    public delegate void OnProgressChangedHandler(float progress, int levelUps);

    /// <summary>Raised after each gain of experience.</summary>
    public static event OnProgressChangedHandler? OnProgressChanged;

    public static int PlayerLevel
    {
        get => Preferences.GetInt("PlayerLevel", DefaultLevel);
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

    public static int GetRequiredXpForLevel(int lv) =>
        (int)MathF.Round(Balancing.Instance.PlayerLevelXpCurve.Evaluate(lv));

    /// <summary>The experience required for the current level.</summary>
    public static int GetRequiredXp() => GetRequiredXpForLevel(PlayerLevel);

    public static int GetXpAmountForLevelUp() => GetRequiredXp() - CurrentXp;

    /// <summary>The progress to the next level, from 0 to 1.</summary>
    public static float GetLevelProgress() =>
        GetRequiredXp() is var required and not 0 ? Math.Clamp((float)CurrentXp / required, 0, 1) : 1;

    public static void SetLevelProgress(int levelUps) => OnProgressChanged?.Invoke(GetLevelProgress(), levelUps);

    public static void AddXp(int amount)
    {
        CurrentXp += amount;
        int levelUps = 0;
        while (PlayerLevel < Balancing.Instance.MaxPlayerLevel && GetXpAmountForLevelUp() <= 0)
        {
            CurrentXp -= GetRequiredXpForLevel(PlayerLevel);
            PlayerLevel++;
            levelUps++;
        }
        SetLevelProgress(levelUps);
    }

    public static void ResetLevel()
    {
        PlayerLevel = 1;
        PrestigeLevel = 0;
        CurrentXp = 0;
    }
}
