namespace Marchwyn.Services;

/// <summary>The start and the end of a ranked match. The end reports how the lifetime statistics have grown.</summary>
public sealed partial class AnalyticsController
{
    private const string UnknownEndState = "unknown";

    private uint armyDefeated;
    private uint ownArmyDefeated;
    private uint powerUpsConquered;
    private uint skillCardsConquered;
    private uint liveMissionsPlayed;
    private uint liveMissionsWon;
    private uint playtimeInSeconds;
    private Dictionary<ActiveSkillType, uint> lastTimeSkillUsages = [];
    private bool isStartUnsent;

    // counted per match
    public int RevengeCounter { get; set; }
    public int QuickEquipUseCounter { get; set; }
    public int SkillCardBrokenCounter { get; set; }

    /// <summary>How the match was entered; empty while its room is still being sought.</summary>
    public string BattleStartType
    {
        get;
        set
        {
            field = value;
            // a new search drops the start of one that found no room
            isStartUnsent &= value.Length > 0;
            SendBattleStart();
        }
    } = "";

    /// <summary>How the match ended.</summary>
    public string BattleEndState { get; set; } = UnknownEndState;

    private static string SelectedHero =>
        Helpers.GetHeroEnumNameFromHeroId(Player.Instance.CurrentNation.GetCurrentHero().Id);

    private static string SelectedSkills =>
        string.Join(',', SkillCardController.Instance.GetCurrentSelectedSkillTypes());

    /// <summary>Called with the request for a room. The event waits until the room tells how it was entered.</summary>
    public void TrackBattleStarted()
    {
        var stats = PlayerStats.Instance;
        armyDefeated = stats.EnemiesAnnihilated;
        ownArmyDefeated = stats.OwnArmyAnnihilated;
        powerUpsConquered = stats.PowerupsConquered;
        skillCardsConquered = stats.SkillCardsConquered;
        liveMissionsPlayed = stats.LiveMissionsPlayed;
        liveMissionsWon = stats.LiveMissionsWon;
        playtimeInSeconds = stats.TotalPlaytimeInSeconds;
        lastTimeSkillUsages = new(stats.SkillUsages);
        // the tutorial and training matches count too, but have no end that would report it
        ResetCounters();
        isStartUnsent = true;
        SendBattleStart();
    }

    public void TrackBattleEnded()
    {
        // no room was found, so there was no match
        if (isStartUnsent)
            return;
        var stats = PlayerStats.Instance;
        var used = GetUsedPowers();
        var parameters = new Dictionary<string, object>
        {
            ["gameType"] = BattleStartType,
            ["mapLevel"] = LeagueDataController.Instance.GetClampedPlayerStage(),
            // the army itself is usually gone by now
            ["armyLevel"] = stats.LastArmyStrength + 1,
            ["armyDefeated"] = stats.EnemiesAnnihilated - armyDefeated,
            ["deathCount"] = stats.OwnArmyAnnihilated - ownArmyDefeated,
            ["potionsCollected"] = stats.PowerupsConquered - powerUpsConquered,
            ["takeRevenge"] = RevengeCounter,
            ["cardsRewarded"] = stats.SkillCardsConquered - skillCardsConquered,
            ["endState"] = BattleEndState,
            ["quickEquip"] = QuickEquipUseCounter,
            ["liveMissionsPlayed"] = stats.LiveMissionsPlayed - liveMissionsPlayed,
            ["liveMissionsWon"] = stats.LiveMissionsWon - liveMissionsWon,
            ["durationSeconds"] = stats.TotalPlaytimeInSeconds - playtimeInSeconds,
            ["skillCardsBroken"] = SkillCardBrokenCounter,
            ["userLevel"] = Level.PlayerLevel,
            ["platform"] = Platform,
            ["heroSelected"] = SelectedHero,
            ["powerType"] = string.Join(',', used.Select(static power => power.Name)),
            ["powerCount"] = string.Join(',', used.Select(static power => power.Count)),
            ["slotSkill"] = SelectedSkills,
        };
        ResetCounters();
        LogAnalyticsEvent("battleEnd", parameters);
    }

    private void ResetCounters()
    {
        RevengeCounter = QuickEquipUseCounter = SkillCardBrokenCounter = 0;
        BattleEndState = UnknownEndState;
    }

    private void SendBattleStart()
    {
        if (!isStartUnsent || BattleStartType.Length == 0)
            return;
        isStartUnsent = false;
        LogAnalyticsEvent(
            "battleStart",
            new()
            {
                ["gameType"] = BattleStartType,
                ["playerName"] = Player.Instance.PlayerName,
                ["mapLevel"] = LeagueDataController.Instance.GetClampedPlayerStage(),
                ["userLevel"] = Level.PlayerLevel,
                ["heroSelected"] = SelectedHero,
                ["slotSkill"] = SelectedSkills,
                ["platform"] = Platform,
            }
        );
    }

    /// <summary>The skills taken into this match, and last the hero.</summary>
    private List<(string Name, long Count)> GetUsedPowers() =>
        [
            .. from type in SkillCardController.SkillList
            let count = (long)PlayerStats.Instance.SkillUsages.GetValueOrDefault(type)
                - lastTimeSkillUsages.GetValueOrDefault(type)
            where count > 0
            select (type.ToString(), count),
            (SelectedHero, 1),
        ];
}
