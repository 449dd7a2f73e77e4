/*
 * Builds the statistics table anew whenever it is enabled or the language changes. FillStatsTable
 * clears the old rows, orders the types and calls CreatePlayerStatsEntry for each, which finds the
 * term and icon, reads the value from PlayerStats, has Describe turn it into text and adds the
 * row. A subclass can list other statistics by overriding Fill.
 */
namespace Marchwyn.UI;

/// <summary>The table of lifetime statistics, with that of the competition first.</summary>
public class GuiPlayerStatsList : Component
{
    private static readonly Dictionary<PlayerStatsType, (string Term, string Icon)> Rows = new()
    {
        [PlayerStatsType.EnemiesAnnihilated] = ("Stats.EnemiesAnnihilated", "battle"),
        [PlayerStatsType.OwnArmyAnnihilated] = ("Stats.OwnArmyAnnihilated", "skull"),
        [PlayerStatsType.LiveMissionsPlayed] = ("Stats.LiveMissionsPlayed", "quests"),
        [PlayerStatsType.LiveMissionsWon] = ("Stats.LiveMissionsWon", "trophy"),
        [PlayerStatsType.FavoriteActiveSkill] = ("Stats.FavoriteSkill", "cards"),
        [PlayerStatsType.TotalPlaytime] = ("Stats.TotalPlaytime", "clock"),
        [PlayerStatsType.TotalDistance] = ("Stats.Distance", "Speed"),
        [PlayerStatsType.BurnedCalories] = ("Stats.BurnedCalories", "heart"),
    };

    // listed only during their competition, which is entered from its row
    private static readonly Dictionary<PlayerStatsType, (string Term, string Icon)> CompetitionRows = new()
    {
        [PlayerStatsType.SkillCardsConquered] = ("Stats.SkillCardsConquered", "cards"),
        [PlayerStatsType.TotalCollectedGold] = ("Stats.TotalCollectedGold", "currencyIcon_Gold"),
    };

    public SceneObject? Table { get; set; }
    public Template? EntryTemplate { get; set; }

    /// <summary>
    /// 999 gives "999 m"; from 1000 on it shows kilometres with two decimals, so 1234 gives 1.23
    /// km, with the separators of the game's culture.
    /// </summary>
    public static string LocalizedWalkDistance(uint meters) =>
        meters < 1000
            ? $"{FormatNumber(meters)} m"
            : $"{(meters / 1000.0).ToString("N2", GameController.CultureInfo)} km";

    /// <summary>An absent or empty list stands for all statistics.</summary>
    public void FillStatsTable(List<PlayerStatsType>? statsToShow)
    {
        if (!ClearStats())
            return;
        var types = statsToShow is { Count: > 0 } ? statsToShow : [.. Enum.GetValues<PlayerStatsType>()];
        // False sorts before true, so the competition's type comes first; OrderBy is stable and
        // keeps the others in their given order.
        foreach (var type in types.OrderBy(static type => type != Balancing.Instance.CompetitionType))
            CreatePlayerStatsEntry(type);
    }

    public void CreatePlayerStatsEntry(PlayerStatsType statsType)
    {
        // A type without texts gets no row, which also drops the competition-only types while
        // their competition is not running.
        if (FindRow(statsType) is not { } row)
            return;
        var stats = PlayerStats.Instance;
        uint value =
            statsType == PlayerStatsType.TotalPlaytime ? stats.TotalPlaytimeInSeconds : stats.GetScore(statsType);
        uint target = Balancing.Instance.CompetitionTarget;
        // The competition counts from its start: a score of 120 that started at 100 gives 20.
        // Subtracting at most the value itself turns a score of 80 into 0, where a plain uint
        // subtraction would wrap to a huge number.
        bool isCompetition = statsType == CompetitionController.Instance.CurrentCompetitionType;
        // a restored save may count less than at the competition's start
        if (isCompetition)
            value -= Math.Min(value, CompetitionController.Instance.GetCompetitionStartedValue());
        // The target is described only on the competition's row. The reached flag is computed for
        // each row, but the entry ignores it on the others.
        var entry = AddStatEntry(
            row.Term,
            Describe(statsType, value, isCompetition ? target : null),
            isCompetition,
            value >= target
        );
        // Without a template there is no entry, and an entry may lack an icon; either way the
        // assignment is skipped.
        entry?.Icon?.Sprite = World.Current.Sprites.Find("icons/" + row.Icon);
    }

    public GuiPlayerStatsEntry? AddStatEntry(
        string locaKey,
        string description,
        bool isCompetition,
        bool isValueReached
    )
    {
        var entry = CreateNewStatsEntryGo();
        entry?.Init(Helpers.GetLocalizedString(locaKey), description, isCompetition, isValueReached);
        return entry;
    }

    [PublicAPI]
    public GuiPlayerStatsEntry? AddStatEntry(string locaKey, uint value, bool isCompetition, bool isValueReached)
    {
        var entry = CreateNewStatsEntryGo();
        entry?.Init(Helpers.GetLocalizedString(locaKey), value, isCompetition, isValueReached);
        return entry;
    }

    /// <summary>False without a table.</summary>
    public bool ClearStats()
    {
        // The children are copied to a list first, so that destroying rows cannot disturb the
        // loop.
        foreach (var row in Table?.Children.ToList() ?? [])
            row.Destroy();
        return Table is not null;
    }

    protected virtual void Fill() => FillStatsTable(null);

    protected override void Enabled()
    {
        Fill();
        // The rows hold finished texts, so a new language needs the whole table filled again.
        Texts.OnLanguageChanged += Fill;
    }

    protected override void Disabled() => Texts.OnLanguageChanged -= Fill;

    /// <summary>
    /// The second lookup runs only if the first finds nothing, and then fills the same variable.
    /// </summary>
    private static (string Term, string Icon)? FindRow(PlayerStatsType type) =>
        Rows.TryGetValue(type, out var row)
        || (type == CompetitionController.Instance.CurrentCompetitionType && CompetitionRows.TryGetValue(type, out row))
            ? row
            : null;

    private static string FormatNumber(uint number) => number.ToString("N0", GameController.CultureInfo);

    private static string Describe(PlayerStatsType type, uint value, uint? target)
    {
        // The favourite skill is a name and not a count, so value and target are ignored here;
        // with no favourite, the term for unknown is used.
        if (type == PlayerStatsType.FavoriteActiveSkill)
            return Texts.Get(
                PlayerStats.Instance.FavoriteActiveSkill is not ActiveSkillType.None and var favorite
                    ? SkillCardController.Instance.GetActiveSkillData(favorite).TitleTerm
                    : "Stats.Unknown"
            );
        Func<uint, string> format = type switch
        {
            PlayerStatsType.TotalPlaytime => static seconds =>
                Helpers.GetTimeStringFromTimeSpan(TimeSpan.FromSeconds(seconds)),
            PlayerStatsType.TotalDistance => LocalizedWalkDistance,
            _ => FormatNumber,
        };
        // Value and target share one format, and the unit follows once: 300 calories of 500 give
        // "300 / 500 kcal".
        string text = target is { } goal ? $"{format(value)} / {format(goal)}" : format(value);
        return type == PlayerStatsType.BurnedCalories ? text + " kcal" : text;
    }

    private GuiPlayerStatsEntry? CreateNewStatsEntryGo() => EntryTemplate?.Create<GuiPlayerStatsEntry>(parent: Table);
}
