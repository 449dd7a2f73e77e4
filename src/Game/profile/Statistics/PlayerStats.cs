/*
 * Holds the lifetime counters and the usage tables, and derives favourites, calories, hero shares
 * and competition scores from them whenever they are asked for. The match handlers raise the
 * counters, and every single usage goes through AddUsage. SaveValues and LoadValues move the
 * stored figures to and from JSON, so a derived figure needs no saving. The order of the entries
 * in a table matters, since it decides between equal counts.
 */
namespace Marchwyn.Profile;

/// <summary>The player's lifetime statistics. Only ranked matches count.</summary>
public sealed partial class PlayerStats : Component
{
    private const double SecondsPerHour = 3600;

    /// <summary>Seconds of play by hero id.</summary>
    private readonly OrderedDictionary<int, uint> heroUsageTimes = [];

    public static PlayerStats Instance { get; private set; }

    public uint BattleCount { get; set; }
    public uint EnemiesAnnihilated { get; set; }
    public uint OwnArmyAnnihilated { get; set; }
    public uint TreasuresConquered { get; set; }
    public uint LiveMissionsPlayed { get; set; }
    public uint LiveMissionsWon { get; set; }
    public uint TotalPlaytimeInSeconds { get; set; }
    public uint SkillCardsConquered { get; set; }
    public uint PowerupsConquered { get; set; }
    public uint TotalDistanceWalked { get; set; }
    public uint TotalCollectedGold { get; set; }

    [PublicAPI]
    public int FavoriteHeroId { get; set; } = -1;

    /// <summary>How often each kind of card was taken into a match.</summary>
    public OrderedDictionary<ActiveSkillType, uint> SkillUsages { get; } = [];
    public OrderedDictionary<BuffEffect.BuffEffectType, uint> BuffEffectUsages { get; } = [];

    /// <summary>
    /// Worked out with the present tuning rate, so a change of that rate also changes the figure
    /// for time already played, and with it the competition score.
    /// </summary>
    public uint BurnedCalories => (uint)GetBurnedCaloriesForSeconds(TotalPlaytimeInSeconds);
    /// <summary>
    /// With no entries, or only entries for empty slots, this is the enum's zero value.
    /// </summary>
    public ActiveSkillType FavoriteActiveSkill => GetMostUsed(SkillUsages);

    [PublicAPI]
    public BuffEffect.BuffEffectType FavoriteBuffEffectType => GetMostUsed(BuffEffectUsages);

    /// <summary>The number that competitions and the statistics screen compare.</summary>
    public uint GetScore(PlayerStatsType type) =>
        type switch
        {
            PlayerStatsType.EnemiesAnnihilated => EnemiesAnnihilated,
            PlayerStatsType.OwnArmyAnnihilated => OwnArmyAnnihilated,
            PlayerStatsType.LiveMissionsPlayed => LiveMissionsPlayed,
            PlayerStatsType.LiveMissionsWon => LiveMissionsWon,
            PlayerStatsType.SkillCardsConquered => SkillCardsConquered,
            PlayerStatsType.TotalCollectedGold => TotalCollectedGold,
            PlayerStatsType.TotalDistance => TotalDistanceWalked,
            PlayerStatsType.BurnedCalories => BurnedCalories,
            _ => 0,
        };

    /// <summary>
    /// The seconds travel as a double, which holds every uint exactly. A float is exact only up to
    /// 16777216, so a large total should use this overload.
    /// </summary>
    public float GetBurnedCaloriesForSeconds(uint seconds) => GetBurnedCalories(seconds);

    [PublicAPI]
    public float GetBurnedCaloriesForSeconds(float seconds) => GetBurnedCalories(seconds);

    /// <summary>The heroes by their share of the play time, then those that were never played.</summary>
    public List<HeroUsage> GetHeroTimeUsageList()
    {
        // Added up as long, because several uint values together can exceed the range of uint. The
        // float result makes the division below a fractional one.
        float sum = heroUsageTimes.Values.Sum(static seconds => (long)seconds);
        // A sum of 0 filters out all entries and so avoids 0 / 0, and the loop below then lists
        // the nation's heroes with 0. Times of 300 and 100 seconds give shares of 0.75 and 0.25.
        List<HeroUsage> usages =
        [
            .. heroUsageTimes
                .Where(_ => sum > 0)
                .Select(entry => new HeroUsage(entry.Key, entry.Value / sum))
                .OrderByDescending(static usage => usage.Percentage),
        ];
        // Only adds heroes that are still missing from the list. A recorded hero who is not in the
        // current nation stays in it with their share.
        foreach (var hero in Player.Instance.CurrentNation.GetAllHeroes())
            if (!usages.Exists(usage => usage.HeroId == (int)hero.Id))
                usages.Add(new HeroUsage((int)hero.Id, 0));
        return usages;
    }

    /// <summary>Counts both equipped slots, or only the quick-equipped card if it is of a new kind.</summary>
    public void TrackSelectedSkills(ActiveSkillData? quickEquipSkill)
    {
        var equipped = SkillCardController.Instance.GetCurrentSelectedSkillCards();
        // With kinds A and B equipped, a quick card of kind C counts C alone. A quick card of kind
        // A, or none at all, counts A and B.
        if (quickEquipSkill is not null && !equipped.Exists(card => card.SkillType == quickEquipSkill.SkillType))
            AddSkillUsage(quickEquipSkill.SkillType);
        else
            equipped.ForEach(card => AddSkillUsage(card.SkillType));
    }

    public void AddSkillUsage(ActiveSkillType skillType) => AddUsage(SkillUsages, skillType, 1);

    public void AddHeroUsage(int heroId, uint seconds) => AddUsage(heroUsageTimes, heroId, seconds);

    [PublicAPI]
    public void AddPotionEffectUsage(BuffEffect.BuffEffectType type) => AddUsage(BuffEffectUsages, type, 1);

    protected override void Created() => Instance = this;

    /// <summary>
    /// At a rate of 500 an hour, 5400 seconds give 5400 / 3600 * 500 = 750.
    /// </summary>
    private static float GetBurnedCalories(double seconds) =>
        (float)(seconds / SecondsPerHour * Balancing.Instance.KcalBurnedPerHour);

    /// <summary>
    /// A new key starts from 0 and is appended, while a known key keeps its place. The tables are
    /// thus ordered by first use, and an older entry wins a tie in GetMostUsed.
    /// </summary>
    private static void AddUsage<T>(OrderedDictionary<T, uint> usages, T key, uint amount)
        where T : struct => usages[key] = usages.GetValueOrDefault(key) + amount;

    /// <summary>Of equal counts the earlier entry wins. What is counted for empty slots never does.</summary>
    private static T GetMostUsed<T>(OrderedDictionary<T, uint> usages)
        where T : struct =>
        usages
            .Where(static entry => !entry.Key.Equals(default(T)))
            .DefaultIfEmpty()
            .MaxBy(static entry => entry.Value)
            .Key;
}
