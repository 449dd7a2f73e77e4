/*
 * Chooses the strength, hero and hero skill of new bots. A strength is drawn from weights that
 * depend on the player's level, and the hero follows from the number of bots registered so far, so
 * each spawned bot has to be registered for the next to get a different hero. Both the weights and
 * the counts are kept as long as this component lives.
 */
namespace Marchwyn.Battlefield;

public sealed partial class UnitCreator
{
    private readonly Dictionary<AiStrength, int> initialSpawnedBots = [];
    private WeightedRandom<AiStrength>? weightedRandom;

    /// <summary>The next bot's difficulty: by the local player's level, and easy in the tutorial.</summary>
    public BotDifficulty GetNextBotDifficulty(bool hasAiEnabled)
    {
        if (!hasAiEnabled)
            return new BotDifficulty { Strength = AiStrength.None, SkillSet = new AiSkillSet() };
        var strength = GetNextStrength();
        // A strength without an entry falls back to the first one. The caller gets a clone, not
        // the balancing entry itself.
        return (GetBotDifficulty(strength) ?? Balancing.Instance.BotDifficulties[0]).Clone();
    }

    public BotDifficulty? GetBotDifficulty(AiStrength strength) => AiVision.GetBotDifficulty(strength);

    public void RegisterSpawnedBot(BotDifficulty difficulty) =>
        initialSpawnedBots[difficulty.Strength] = initialSpawnedBots.GetValueOrDefault(difficulty.Strength) + 1;

    public int GetNumberOfSpawnedBots() => initialSpawnedBots.Values.Sum();

    /// <summary>The first bots of a match get different heroes; later ones get a random hero.</summary>
    public int GetNextRandomHeroId(int heroID, int[] botHeroId)
    {
        // An ID of 0 asks for a choice. CreateBots registers a bot before it comes here, so the
        // first bot reads entry 1 and the second entry 2; once the count reaches the array's
        // length, the entry is random.
        if (heroID != 0)
            return heroID;
        if (TutorialController.Instance.IsInTutorial)
            return 0;
        int bots = GetNumberOfSpawnedBots();
        return botHeroId[bots < botHeroId.Length ? bots : RandomNumbers.Shared.Range(0, botHeroId.Length)];
    }

    /// <summary>
    /// The upper bound of Range is exclusive, as its use for an index above shows, so Easy gives 1
    /// or 2 stars and Hard 2 or 3.
    /// </summary>
    public int GetBotHeroStarsFromAiStrength(AiStrength strength) =>
        strength switch
        {
            AiStrength.Easy => RandomNumbers.Shared.Range(1, 3),
            AiStrength.Medium => 2,
            AiStrength.Hard => RandomNumbers.Shared.Range(2, 4),
            AiStrength.VeryHard => 3,
            _ => 1,
        };

    private AiStrength GetNextStrength()
    {
        if (TutorialController.Instance.IsInTutorial)
            return AiStrength.Easy;
        if (TutorialController.Instance.IsMissionTutorialActive())
            return AiStrength.VeryEasy;
        // Built at the first draw only, so a later change of the player's level has no effect on
        // it.
        weightedRandom ??= new WeightedRandom<AiStrength>(GetStrengthWeights());
        return weightedRandom.Next();
    }

    /// <summary>
    /// Weights that don't add up to 100 are corrected at the largest one, so that bad tuning doesn't end a match.
    /// </summary>
    private static List<WeightedRandomItem<AiStrength>> GetStrengthWeights()
    {
        var weights = new Dictionary<AiStrength, int>();
        // Entries for the same strength add up, and negative chances count as 0.
        foreach (var chance in AiController.GetBotAiProbabilitiesForPlayerLevel(Level.PlayerLevel))
            weights[chance.Level] =
                weights.GetValueOrDefault(chance.Level) + Math.Max(0, (int)MathF.Round(chance.Probability * 100));
        // MaxBy needs an entry to choose from; the correction below then raises Easy from 0 to
        // 100.
        if (weights.Count == 0)
            weights[AiStrength.Easy] = 0;
        var likeliest = weights.MaxBy(static pair => pair.Value).Key;
        // Weights of 30, 50 and 10 add up to 90, so the 50 becomes 60.
        weights[likeliest] += 100 - weights.Values.Sum();
        return [.. weights.Select(static pair => new WeightedRandomItem<AiStrength>(pair.Key, pair.Value))];
    }

    private void AssignHero(UnitValues values, int heroID, AiStrength strength)
    {
        // False sorts before true, which puts None last, so that the first bots get real heroes.
        int[] heroes =
        [
            .. Enum.GetValues<Hero.HeroIds>()
                .OrderBy(static id => id == Hero.HeroIds.None)
                .Where(static id => id != Hero.HeroIds.Vikings_TerrorGoat || Balancing.Instance.IsNewHeroesEnabled)
                .Select(static id => (int)id),
        ];
        var hero = Player.Instance.CurrentNation.GetHeroByID((Hero.HeroIds)GetNextRandomHeroId(heroID, heroes));
        // While heroes are locked outside the tutorial, the hero ID keeps its default, but the
        // skill is set all the same.
        if (TutorialController.Instance.IsInTutorial || Player.Instance.IsHeroLogicUnlocked())
            values.HeroID = unchecked((ushort)hero.Id);
        values.HeroSkillId = (ushort)
            SkillCardController.Instance.GetHeroSkillDataByHeroId(hero.Id, GetBotHeroStarsFromAiStrength(strength)).ID;
    }
}
