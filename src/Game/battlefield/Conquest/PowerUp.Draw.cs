/*
 * Draws a random power-up for an army from one weighted picker per score segment. SegmentOf places
 * the army's score between the lowest and the highest on the leaderboard, and
 * GetNextPowerUpBasedOnScoreSegment draws from that segment's picker. BuildPickers fills the
 * shared Pickers from the tuning in Balancing, after Repair has brought each list of weights to a
 * sum of 100.
 */
namespace Marchwyn.ConquerObject;

/// <summary>Which power-up an army gets depends on its place in the score table.</summary>
public sealed partial class PowerUp
{
    private const int WholeWeight = 100;

    private static readonly Dictionary<ScoreSegment, WeightedRandom<PowerUpType>> Pickers = [];

    public static PowerUpType GetNextPowerUpBasedOnScoreSegment(ScoreSegment scoreSegment)
    {
        if (Pickers.Count == 0)
            BuildPickers();
        return Pickers.TryGetValue(scoreSegment, out var picker)
            ? picker.Next()
            : throw new ArgumentOutOfRangeException(nameof(scoreSegment));
    }

    /// <summary>The lowest third of the scores is "first", the highest "last".</summary>
    public static ScoreSegment SegmentOf(uint score, uint lowest, uint highest)
    {
        // Rounds down, and the remainder goes to Last: for 0 to 10 a third is 3, so First is 0 to
        // 2, Second 3 to 5 and Last 6 to 10.
        uint third = (highest - lowest) / 3;
        return lowest == highest ? ScoreSegment.AllEqual
            : score < lowest + third ? ScoreSegment.First
            : score >= lowest + 2 * third ? ScoreSegment.Last
            : ScoreSegment.Second;
    }

    /// <summary>Weights that add up to 100, whatever the tuning says: the last type that has one makes up for the difference.</summary>
    public static int[] Repair(IEnumerable<PowerUpWeights> tuned, string hint)
    {
        // Types that the tuning leaves out keep 33: with only Bomb at 50 the sum is 116, and
        // PowerStar drops from 33 to 17.
        int[] weights = EqualWeights();
        foreach (var (type, weight) in tuned)
            weights[(int)type] = weight;
        int sum = weights.Sum();
        // Index 0 is None, so a table where only None has weight falls back to equal weights. So
        // do 60, 50 and 10, where the last would become -10.
        int last = Array.FindLastIndex(weights, static weight => weight > 0);
        // also where the difference is more than the last one can bear
        if (sum <= 0 || last <= 0 || weights[last] + WholeWeight - sum < 0 || weights.Min() < 0)
        {
            DebugController.Log("PowerUp Weights-Sum == 0, setting all Weights to equal values to sum up to 100!");
            weights = EqualWeights();
            (sum, last) = (weights.Sum(), weights.Length - 1);
        }
        int missing = WholeWeight - sum;
        weights[last] += missing;
        // A gap of 1 is closed silently, because three times 33 leaves 99 and PowerStar then gets
        // 34.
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

    /// <summary>
    /// Without a leaderboard there is no rank to go by, so the weights are equal.
    /// </summary>
    private static ScoreSegment SegmentOf(int armyId) =>
        LeaderboardController.Instance.OrNull() is { } scores
            ? SegmentOf(scores.GetScoreOfPlayer(armyId), scores.GetLastPlayerScore(), scores.GetLeaderScore())
            : ScoreSegment.AllEqual;

    private static void BuildPickers()
    {
        var tuning = Balancing.Instance;
        Pickers[ScoreSegment.AllEqual] = PickerOf([], "Equal weight calculation!");
        Pickers[ScoreSegment.First] = PickerOf(
            tuning.PowerUpProbFirstScoreThird,
            "Field PowerUpProbFirstScoreThird of Balancing-File!"
        );
        Pickers[ScoreSegment.Second] = PickerOf(
            tuning.PowerUpProbSecondScoreThird,
            "Field PowerUpProbSecondScoreThird of Balancing-File!"
        );
        Pickers[ScoreSegment.Last] = PickerOf(
            tuning.PowerUpProbLastScoreThird,
            "Field PowerUpProbLastScoreThird of Balancing-File!"
        );
    }

    /// <summary>
    /// The index of a weight becomes its type, so the weights must stay in the order of
    /// PowerUpType.
    /// </summary>
    private static WeightedRandom<PowerUpType> PickerOf(List<PowerUpWeights> tuned, string hint) =>
        new([
            .. Repair(tuned, hint)
                .Select(static (weight, type) => new WeightedRandomItem<PowerUpType>((PowerUpType)type, weight)),
        ]);

    /// <summary>Nobody gets nothing.</summary>
    private static int[] EqualWeights() => [0, WholeWeight / 3, WholeWeight / 3, WholeWeight / 3];

    public record struct PowerUpWeights(PowerUpType PowerUpType, int Weight);
}
