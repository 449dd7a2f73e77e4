/*
 * Keeps the local player's name and nations, passes rewards on to the code for their type, and
 * converts the player's state to and from a record. Nations must be filled before a load, because
 * LoadValues ends by switching to one of them. SwitchNation reads the nation's state from the
 * preferences, so whatever is to survive a switch has to be saved there first. When a hero's
 * rental ends while the component is enabled, the current nation goes back to no hero.
 */
namespace Marchwyn.Profile;

/// <summary>The local player: name, nations, and the grant of rewards.</summary>
public sealed class Player : Component
{
    /// <summary>The only nation that is played and stored.</summary>
    public const string StoredNationKey = nameof(Enums.NationType.Vikings);

    private const string NameKey = "PlayerName";
    private const string CurrentNationKey = "CurrentNation";
    /// <summary>
    /// Dividing a hero's id by this gives the number of his nation: 203 / 100 is 2. The id -1 for
    /// no hero would give 0, so GetNationHeroByID treats it apart.
    /// </summary>
    private const int HeroIdsPerNation = 100;

    public delegate void OnPlayerNameChangedHandler(string name);

    public static event OnPlayerNameChangedHandler? OnPlayerNameChanged;

    private string? playerName;

    public static Player Instance { get; private set; }

    public List<Nation> Nations { get; set; } = [];

    /// <summary>The first of the nations until a save is loaded.</summary>
    public Nation CurrentNation
    {
        // Throws if Nations is empty and no nation has been set.
        get => field ?? Nations[0];
        set;
    }

    [PublicAPI]
    public int NationId => CurrentNation.NationID;

    /// <summary>
    /// Until the setter has run, this is the name in the preferences, or the localized default if
    /// none is stored.
    /// </summary>
    public string PlayerNameComplete => playerName ?? StoredName;

    /// <summary>The name in capitals, without its "_id" suffix.</summary>
    public string PlayerName
    {
        get => Helpers.GetPlayerNameWithoutId(PlayerNameComplete);
        set
        {
            // The field is null before the first assignment, so even the stored name that
            // LoadValues assigns goes on to set the multiplayer nickname. Later the raw value is
            // compared with the converted one, so a name typed again in small letters is also
            // stored and announced again.
            if (value == playerName)
                return;
            playerName = Helpers.GetConvertedPlayerName(Helpers.GetPlayerNameWithoutId(value.ToUpperInvariant()));
            Multiplayer.Client.SetNickname(playerName);
            Preferences.Set(NameKey, playerName);
            SaveController.RequestSave();
            OnPlayerNameChanged?.Invoke(playerName);
        }
    }

    /// <summary>The player has not chosen a name yet.</summary>
    public bool HasDefaultName => PlayerName.Equals(DefaultName, StringComparison.OrdinalIgnoreCase);

    private static string DefaultName => Helpers.GetLocalizedString("Player.Name");
    private static string StoredName => Preferences.GetText(NameKey, DefaultName);

    /// <summary>Changes the bots' strength by one step, within its range.</summary>
    public static AiStrength GetAdjustedAiStrength(AiStrength aiStrength, bool increase) =>
        (AiStrength)
            Math.Clamp((int)aiStrength + (increase ? 1 : -1), (int)AiStrength.VeryEasy, (int)AiStrength.VeryHard);

    public bool IsHeroLogicUnlocked() => SkillCardController.Instance.HasUnlockedHeroSkill();

    /// <summary>
    /// Null if no listed nation has this type; the callers here skip or log that case.
    /// </summary>
    public Nation? GetNationByID(Enums.NationType nationId) => Nations.Find(nation => nation.NationType == nationId);

    /// <summary>Finds a hero in his own nation, which the hundreds of his id name.</summary>
    public Hero? GetNationHeroByID(Hero.HeroIds currentHeroID) =>
        GetNationByID(
            currentHeroID == Hero.HeroIds.None
                ? Enums.NationType.Vikings
                : (Enums.NationType)((int)currentHeroID / HeroIdsPerNation)
        )
            ?.GetHeroByID(currentHeroID);

    /// <summary>Makes the nation the current one and loads its stored record.</summary>
    public void SwitchNation(Enums.NationType selectedNation)
    {
        // Checked before anything is assigned, so an unknown nation leaves the current one and its
        // state untouched.
        if (GetNationByID(selectedNation) is not { } nation)
        {
            DebugController.Log($"Selected nation '{selectedNation}' not found!");
            return;
        }
        CurrentNation = nation;
        // Without a stored record an empty one is loaded, which leaves the nation with NoneHero as
        // its current hero.
        nation.LoadNation(JSONObject.Parse(Preferences.GetText(selectedNation.ToString())) ?? new JSONObject());
    }

    public void AddReward(Reward reward)
    {
        switch (reward.RewardType)
        {
            case RewardType.Gold:
                CurrencyGold.AddGold(reward.RewardValue);
                break;
            case RewardType.Rubies:
                DebugController.Log("AddRubies: " + reward.RewardValue);
                CurrencyRuby.AddRubies(reward.RewardValue);
                break;
            case RewardType.Globes:
                CurrencyGlobe.AddGlobes(reward.RewardValue);
                break;
            case RewardType.XP:
                // May raise several levels at once, since AddXp repeats until the rest is below
                // the next requirement.
                Level.AddXp(reward.RewardValue);
                break;
            case RewardType.IabItem:
                IABController.Instance.AddGift(reward.Payload, tracked: false);
                break;
            default:
                DebugController.LogWarning($"Implement '{reward.RewardType}' Reward for Player!");
                break;
        }
    }

    /// <summary>Saves the reward now and grants it after the delay.</summary>
    public void AddRewardDelayed(Reward reward, float delay) =>
        StartRoutine(GrantLater(PendingRewards.Add(reward), delay));

    public JSONObject SaveValues()
    {
        var record = new JSONObject
        {
            ["Rubies"] = CurrencyRuby.Rubies,
            ["Gold"] = CurrencyGold.Gold,
            ["Globes"] = CurrencyGlobe.Globes,
        };
        Level.SaveToCloud(record);
        // Written straight to the preferences, not through the setter, so saving raises no name
        // event and requests no further save.
        Preferences.Set(NameKey, PlayerName);
        record[NameKey] = PlayerName;
        Preferences.Set(CurrentNationKey, (int)CurrentNation.NationType);
        record[CurrentNationKey] = (int)CurrentNation.NationType;
        var nations = record["Nations"] = new JSONObject();
        // The Vikings' state is saved even while another nation is current; of that other nation
        // only the type is kept, in the field above.
        if (GetNationByID(Enums.NationType.Vikings)?.SaveNation() is { } vikings)
        {
            Preferences.SetRecord(StoredNationKey, vikings);
            nations[StoredNationKey] = vikings;
        }
        return record;
    }

    /// <summary>Loads a record that replaces the local state, or the preferences when it is null.</summary>
    public void LoadValues(JSONObject? jsonPlayer)
    {
        if (jsonPlayer is null)
        {
            // Goes through the setter, so the name is converted and its listeners are told, unless
            // it already equals the current one.
            PlayerName = StoredName;
            SwitchNation(Enums.NationType.Vikings);
            return;
        }
        CurrencyRuby.LoadFromCloud(jsonPlayer);
        CurrencyGold.LoadFromCloud(jsonPlayer);
        CurrencyGlobe.LoadFromCloud(jsonPlayer);
        Level.LoadFromCloud(jsonPlayer);
        // A record without this nation leaves its heroes and timer as they are.
        if (jsonPlayer["Nations"]?[StoredNationKey] is { } vikings)
            GetNationByID(Enums.NationType.Vikings)?.LoadNation(vikings);
        // the record's name is not taken: the name belongs to this device's backend account
        SaveValues();
        // SwitchNation loads the nation from the preferences once more, so the save above has to
        // come first. Otherwise the older local record would replace what has just been taken from
        // jsonPlayer.
        var nationType = (Enums.NationType)jsonPlayer.GetInt(CurrentNationKey);
        SwitchNation(nationType == Enums.NationType.None ? Enums.NationType.Vikings : nationType);
    }

    // for the debug panel
    [PublicAPI]
    public void TestSetAlmostLevelUp() => Level.AddXp((int)(Level.GetXpAmountForLevelUp() * 99L / 100));

    [PublicAPI]
    public void TestAddNationXp() => Level.AddXp(250);

    /// <summary>
    /// AddXp levels up as soon as the requirement is reached, so the missing amount is enough: with
    /// 120 of 300 it adds 180, and the new level starts at 0.
    /// </summary>
    public void TestLevelUpNation() => Level.AddXp(Level.GetXpAmountForLevelUp());

    [PublicAPI]
    public void TestSwitchNation() =>
        SwitchNation(
            CurrentNation.NationType == Enums.NationType.Vikings ? Enums.NationType.Romans : Enums.NationType.Vikings
        );

    protected override void Created()
    {
        Instance = this;
        // Reaches only nations that are in the list by now.
        Nations.ForEach(static nation => nation.Reset());
    }

    /// <summary>
    /// The event is static and would keep calling this instance, and keep it in memory, if Disabled
    /// did not remove the handler.
    /// </summary>
    protected override void Enabled() => HeroTimer.OnHeroTimerEnded += HandleOnHeroTimerEnded;

    protected override void Disabled() => HeroTimer.OnHeroTimerEnded -= HandleOnHeroTimerEnded;

    /// <summary>
    /// The reward was stored under this ticket before the wait began, so the routine carries only
    /// the number and PendingRewards does the grant.
    /// </summary>
    private static IEnumerator<Wait> GrantLater(int ticket, float delay)
    {
        yield return Wait.Seconds(delay);
        PendingRewards.Grant(ticket);
    }

    /// <summary>
    /// Goes through SetCurrentHero, so the return to no hero is committed, raised as an event and
    /// sent as a push tag, just like a choice by the player.
    /// </summary>
    private void HandleOnHeroTimerEnded(Hero.HeroIds endedHeroId) =>
        CurrentNation.SetCurrentHeroById(Hero.HeroIds.None);
}
