namespace Marchwyn.Profile;

/// <summary>The player's level, experience and prestige, stored only in the preferences.</summary>
public static class Level
{
    public delegate void OnLevelUpHandler(int level);

    /// <summary>Raised whenever the level is set.</summary>
    public static event OnLevelUpHandler? OnLevelUp;

    public delegate void OnProgressChangedHandler(float progress, int levelUps);

    /// <summary>Raised after each gain of experience.</summary>
    public static event OnProgressChangedHandler? OnProgressChanged;

    public delegate void OnPrestigeLevelUpHandler();

    public static event OnPrestigeLevelUpHandler? OnPrestigeUp;

    public static int PlayerLevel
    {
        get => Preferences.GetInt("PlayerLevel", 1);
        set
        {
            Preferences.Set("PlayerLevel", value);
            SaveController.RequestSave();
            SafeCall.Raise(nameof(Level), OnLevelUp, handler => handler(value));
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
        set
        {
            Preferences.Set("PrestigeLevel", value);
            SaveController.RequestSave();
            AnalyticsController.Instance.SetUserProperty("PrestigeLevel", $"{value}");
        }
    }

    /// <summary>
    /// The lowest reached level whose unlocks still have to be celebrated; 0 for none. A match puts that off, and the
    /// program may end before it.
    /// </summary>
    public static int FirstUncelebratedLevel
    {
        get => Preferences.GetInt("FirstUncelebratedLevel");
        set
        {
            Preferences.Set("FirstUncelebratedLevel", value);
            SaveController.RequestSave();
        }
    }

    public static int GetRequiredXpForLevel(int lv) =>
        (int)MathF.Round(Balancing.Instance.PlayerLevelXpCurve.Evaluate(lv));

    /// <summary>The experience required for the current level.</summary>
    public static int GetRequiredXp() => GetRequiredXpForLevel(PlayerLevel);

    public static int GetXpAmountForLevelUp() => GetRequiredXp() - CurrentXp;

    /// <summary>The progress to the next level, from 0 to 1.</summary>
    public static float GetLevelProgress() =>
        GetRequiredXp() is var required and not 0 ? Math.Clamp((float)CurrentXp / required, 0, 1) : 1;

    public static void SetLevelProgress(int levelUps) =>
        SafeCall.Raise(nameof(Level), OnProgressChanged, handler => handler(GetLevelProgress(), levelUps));

    /// <summary>Saved as one step with the cards that a level-up unlocks.</summary>
    public static void AddXp(int amount) =>
        SaveController.Commit(() =>
        {
            CurrentXp = (int)Math.Clamp((long)CurrentXp + amount, int.MinValue, int.MaxValue);
            int levelUps = 0;
            while (CurrentXp >= GetRequiredXp())
            {
                CurrentXp -= GetRequiredXp();
                LevelUp();
                levelUps++;
                if (GetRequiredXp() < 1)
                    break;
            }
            SetLevelProgress(levelUps);
        });

    /// <summary>At the highest level the bar keeps filling, and each time the level is announced again.</summary>
    public static void LevelUp()
    {
        PlayerLevel++;
        if (PlayerLevel >= Balancing.Instance.MaxPlayerLevel)
            PlayerLevel = Balancing.Instance.MaxPlayerLevel;
        QuestController.Instance.CheckQuests(QuestType.Unlock, QuestTargetType.Level, PlayerLevel);
        ServerCommunicationController.Instance.UpdateUser("");
    }

    public static void IncreasePrestigeLevel()
    {
        PrestigeLevel++;
        SafeCall.Raise(nameof(Level), OnPrestigeUp, static handler => handler());
    }

    public static void ResetLevel()
    {
        PlayerLevel = 1;
        FirstUncelebratedLevel = 0;
        PrestigeLevel = 0;
        CurrentXp = 0;
    }

    public static void SaveToCloud(JSONObject json)
    {
        json["Level"] = PlayerLevel;
        json["PrestigeLevel"] = PrestigeLevel;
        json["XP"] = CurrentXp;
    }

    /// <summary>Takes the values that the record has.</summary>
    public static void LoadFromCloud(JSONObject json)
    {
        if (json.Has("Level"))
            PlayerLevel = json.GetInt("Level", 1);
        if (json.Has("PrestigeLevel"))
            PrestigeLevel = json.GetInt("PrestigeLevel");
        if (json.Has("XP"))
            CurrentXp = json.GetInt("XP");
    }
}
