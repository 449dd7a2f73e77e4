/*
 * Builds the default rows for live missions, bot difficulties, the bot mix by player level, and
 * the bots' skill cards. Each public method lists its rows compactly and passes them to a private
 * helper, which expands the arguments into full objects. Every call builds new lists and rows, so
 * changing one result leaves the next untouched. AiStrength links the bot mix to the difficulties,
 * and LiveMissionType links the card sets to the missions, so a new value needs a row in both
 * tables.
 */
namespace Marchwyn.Core;

/// <summary>The rows with which the tuning table begins.</summary>
internal static class TuningRows
{
    public static List<LiveMissionData> LiveMissions() =>
    [
        Mission(LiveMissionType.None, 0, 0),
        Mission(LiveMissionType.MineMarathon, 3, 90),
        Mission(LiveMissionType.LastManStanding, 0, 120),
        Mission(LiveMissionType.KillerKing, 5, 90),
        Mission(LiveMissionType.GoldRush, 300, 90),
        Mission(LiveMissionType.ArrowFestival, 3, 90),
        Mission(LiveMissionType.CampRace, 3, 120),
        Mission(LiveMissionType.GoldenGoat, 0, 90),
    ];

    /// <summary>
    /// From VeryEasy to VeryHard, reaction time, aim error and spread fall while smartness rises.
    /// The upgrade levels run from 1 to 50 without gaps or overlaps.
    /// </summary>
    public static BotDifficulty[] BotDifficulties() =>
    [
        Bot(AiStrength.VeryEasy, new(1, 2), 0.3f, 20, 0.2f, new(1, 4), [1]),
        Bot(AiStrength.Easy, new(0.6f, 1.2f), 0.2f, 15, 0.35f, new(5, 9), [1]),
        Bot(AiStrength.Medium, new(0.25f, 0.75f), 0.1f, 10, 0.5f, new(10, 19), [1, 2]),
        Bot(AiStrength.Hard, new(0.15f, 0.4f), 0.05f, 6, 0.75f, new(20, 34), [2, 3]),
        Bot(AiStrength.VeryHard, new(0.1f, 0.2f), 0.02f, 3, 0.95f, new(35, 50), [3, 4]),
    ];

    /// <summary>
    /// The shares in each row add up to 1, as in 0.3 + 0.5 + 0.2 from level 5. The starting levels
    /// match the lower upgrade levels in BotDifficulties.
    /// </summary>
    public static PlayerLevel[] PlayerLevels() =>
    [
        From(1, (AiStrength.VeryEasy, 0.8f), (AiStrength.Easy, 0.2f)),
        From(5, (AiStrength.VeryEasy, 0.3f), (AiStrength.Easy, 0.5f), (AiStrength.Medium, 0.2f)),
        From(10, (AiStrength.Easy, 0.3f), (AiStrength.Medium, 0.5f), (AiStrength.Hard, 0.2f)),
        From(20, (AiStrength.Medium, 0.4f), (AiStrength.Hard, 0.5f), (AiStrength.VeryHard, 0.1f)),
        From(35, (AiStrength.Medium, 0.2f), (AiStrength.Hard, 0.5f), (AiStrength.VeryHard, 0.3f)),
    ];

    public static List<LiveMissionAiSkillCardSet> SkillCardSets() =>
    [
        Cards(LiveMissionType.None),
        Cards(LiveMissionType.MineMarathon, unwanted: ActiveSkillType.RangeAttack),
        Cards(LiveMissionType.LastManStanding, essential: ActiveSkillType.Schild),
        Cards(LiveMissionType.KillerKing, unwanted: ActiveSkillType.Speed),
        Cards(LiveMissionType.GoldRush, essential: ActiveSkillType.Speed),
        Cards(LiveMissionType.ArrowFestival, essential: ActiveSkillType.RangeAttack),
        Cards(LiveMissionType.CampRace, essential: ActiveSkillType.Speed),
        Cards(LiveMissionType.GoldenGoat, essential: ActiveSkillType.Speed),
    ];

    /// <summary>
    /// Availability follows from the type: None gets a row too, but is marked unavailable.
    /// </summary>
    private static LiveMissionData Mission(LiveMissionType type, int target, int seconds) => new()
    {
        LiveMissionType = type,
        TargetValue = target,
        DurationInSeconds = seconds,
        IsAvailable = type != LiveMissionType.None,
    };

    /// <summary>
    /// One level range serves both nation and hero upgrades. The tiers become four flags: [2, 3]
    /// sets only SkillCardsTier2 and SkillCardsTier3.
    /// </summary>
    private static BotDifficulty Bot(
        AiStrength strength, Vector2 reaction, float aimError, float spread, float smartness, Vector2 levels, int[] tiers) => new()
    {
        Strength = strength,
        SkillSet = new()
        {
            ReactionTimeMinMax = reaction,
            RangeAttackDistErrorFactor = aimError,
            RangeAttackSpread = spread,
            Smartness = smartness,
        },
        NationUpgradeMinMaxLevel = levels,
        HeroUpgradeMinMaxLevel = levels,
        SkillCardsTier1 = tiers.Contains(1),
        SkillCardsTier2 = tiers.Contains(2),
        SkillCardsTier3 = tiers.Contains(3),
        SkillCardsTier4 = tiers.Contains(4),
    };

    private static PlayerLevel From(int level, params (AiStrength Strength, float Share)[] bots) => new()
    {
        Level = level,
        AvailableAis = [.. bots.Select(static bot => new BotAiLevelProbability { Level = bot.Strength, Probability = bot.Share })],
    };

    /// <summary>
    /// Makes one card for each skill numbered 1 to 6, so an essential or unwanted skill outside
    /// that range has no effect. The essential test comes first and wins if both name the same
    /// skill. Without either argument, as for the mission None, the cards stay Available. Every
    /// skill but Schild and Speed counts as offensive.
    /// </summary>
    private static LiveMissionAiSkillCardSet Cards(
        LiveMissionType mission, ActiveSkillType essential = ActiveSkillType.None, ActiveSkillType unwanted = ActiveSkillType.None) => new()
    {
        Name = mission.ToString(),
        MissionType = mission,
        AiSkillCardInfos = [.. Enumerable.Range(1, 6).Select(number => (ActiveSkillType)number).Select(type => new AiSkillCardInfo
        {
            Name = type.ToString(),
            Type = type,
            Priority = type == essential ? Priority.Essential : type == unwanted ? Priority.NotAvailable : Priority.Available,
            IsOffensive = type is not (ActiveSkillType.Schild or ActiveSkillType.Speed),
        })],
    };
}
