/*
 * Chooses the power-up for an army in three steps: the leaderboard scores give a segment, the
 * segment selects a picker, and the picker makes a weighted draw. The pickers are static and so
 * common to all shrines. They are built from Balancing, each with weights that NormalizeWeights
 * has made add up to 100. Callers may draw without building first, since an empty dictionary is
 * filled on demand.
 */
namespace Marchwyn.ConquerObject;

// The random choice of a power-up, weighted by the army's rank on the scoreboard.
public sealed partial class PowerUp
{
    private const int TotalWeight = 100;

    private static readonly Dictionary<ScoreSegment, WeightedRandom<PowerUpType>> Pickers = [];

    public static PowerUpType GetNextPowerUpBasedOnScoreSegment(ScoreSegment scoreSegment)
    {
        // LogSampleDraws may run before a shrine has built the pickers.
        if (Pickers.Count == 0)
            BuildPickers();
        // BuildPickers fills all four segments, so a value outside the enum ends in the exception.
        return Pickers.TryGetValue(scoreSegment, out var picker)
            ? picker.Next()
            : throw new ArgumentOutOfRangeException(nameof(scoreSegment));
    }

    /// <summary>For tuning the weights: logs what a hundred draws give in each third.</summary>
    [PublicAPI]
    public static void LogSampleDraws()
    {
        foreach (var segment in new[] { ScoreSegment.First, ScoreSegment.Second, ScoreSegment.Last })
        {
            // CountBy is lazy: the draws happen while string.Join reads the pairs, and a type that
            // was not drawn is missing from the line.
            var draws = Enumerable.Range(0, TotalWeight).CountBy(_ => GetNextPowerUpBasedOnScoreSegment(segment));
            DebugController.Log($"{segment}: {string.Join(", ", draws)}");
        }
    }

    /// <summary>First is the lowest third of the score range, Last the highest.</summary>
    public static ScoreSegment SegmentOf(uint score, uint lowest, uint highest)
    {
        // With scores from 10 to 100 a third is 30: below 40 is First, from 70 on is Last, and
        // Second lies between. Needs lowest <= highest, because the subtraction is unsigned.
        uint third = (highest - lowest) / 3;
        return lowest == highest ? ScoreSegment.AllEqual
            : score < lowest + third ? ScoreSegment.First
            : score >= lowest + 2 * third ? ScoreSegment.Last
            : ScoreSegment.Second;
    }

    /// <summary>Makes the weights add up to 100: the last non-zero weight absorbs the difference.</summary>
    public static int[] NormalizeWeights(IEnumerable<PowerUpWeights> configured, string hint)
    {
        int[] weights = EqualWeights();
        // The enum value is the index, and a type configured twice keeps its later weight.
        foreach (var (type, weight) in configured)
            weights[(int)type] = weight;
        int sum = weights.Sum();
        int last = Array.FindLastIndex(weights, static weight => weight > 0);
        // equal weights also when the last one cannot absorb the difference
        if (sum <= 0 || last <= 0 || weights[last] + TotalWeight - sum < 0 || weights.Min() < 0)
        {
            DebugController.Log("PowerUp Weights-Sum == 0, setting all Weights to equal values to sum up to 100!");
            weights = EqualWeights();
            (sum, last) = (weights.Sum(), weights.Length - 1);
        }
        // 50, 30 and 10 sum to 90, so the last becomes 20; 60, 40 and 20 sum to 120, so the last
        // becomes 0.
        int missing = TotalWeight - sum;
        weights[last] += missing;
        if (missing is < 0 or > 1)
        {
            DebugController.Log(
                missing < 0
                    ? $"Sum > 100, adjusting last weight != 0 by subtracting {-missing}"
                    : $"PowerUp Weights-Sum < 100, adjusting last weight != 0 by adding {missing}"
            );
            DebugController.LogWarning($"Weights for PowerUps with {sum}/100 do not sum up to 100, check {hint}");
        }
        return weights;
    }

    private static ScoreSegment SegmentOf(int armyId)
    {
        var scores = LeaderboardController.Instance;
        return SegmentOf(scores.GetScoreOfPlayer(armyId), scores.GetLastPlayerScore(), scores.GetLeaderScore());
    }

    private static void BuildPickers()
    {
        var tuning = Balancing.Instance;
        // An empty list leaves the equal weights, which end up as 33, 33 and 34.
        Pickers[ScoreSegment.AllEqual] = CreatePicker([], "Equal weight calculation!");
        Pickers[ScoreSegment.First] = CreatePicker(
            tuning.PowerUpProbFirstScoreThird,
            "Field PowerUpProbFirstScoreThird of Balancing-File!"
        );
        Pickers[ScoreSegment.Second] = CreatePicker(
            tuning.PowerUpProbSecondScoreThird,
            "Field PowerUpProbSecondScoreThird of Balancing-File!"
        );
        Pickers[ScoreSegment.Last] = CreatePicker(
            tuning.PowerUpProbLastScoreThird,
            "Field PowerUpProbLastScoreThird of Balancing-File!"
        );
    }

    private static WeightedRandom<PowerUpType> CreatePicker(List<PowerUpWeights> configured, string hint) =>
        new([
            .. NormalizeWeights(configured, hint)
                .Select(static (weight, type) => new WeightedRandomItem<PowerUpType>((PowerUpType)type, weight)),
        ]);

    /// <summary>The type None has no weight.</summary>
    private static int[] EqualWeights() => [0, TotalWeight / 3, TotalWeight / 3, TotalWeight / 3];

    /// <summary>
    /// The loop in NormalizeWeights takes it apart in this order, type first.
    /// </summary>
    public record struct PowerUpWeights(PowerUpType PowerUpType, int Weight);
}
