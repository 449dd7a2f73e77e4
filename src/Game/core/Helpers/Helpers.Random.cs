namespace Marchwyn.Core;

public static partial class Helpers
{
    /// <summary>True with this chance, from 0 to 1.</summary>
    public static bool RollTwoFaceDiceWithChance(float chanceForSideA)
    {
        // an interval as wide as the chance around a random point, clamped into 0 to 1
        float middle = RandomNumbers.Shared.Value;
        float low = middle - chanceForSideA / 2;
        float high = middle + chanceForSideA / 2;
        if (high > 1)
            (low, high) = (1 - chanceForSideA, 1);
        if (low < 0)
            (low, high) = (0, chanceForSideA);

        float roll = RandomNumbers.Shared.Value;
        return low <= roll && roll <= high;
    }

    /// <summary>Distinct indices, the same on all clients for a seed; null when the list is too short.</summary>
    public static int[]? GetIndexOfNRandomMembers(int listSize, int amountToPick, int seed)
    {
        if (amountToPick > listSize)
            return null;

        var candidates = Enumerable.Range(0, listSize).ToList();
        int[] picks = new int[amountToPick];
        for (int i = 0; i < picks.Length; i++)
        {
            int index = new RandomNumbers(seed).Range(0, candidates.Count);
            picks[i] = candidates[index];
            candidates.RemoveAt(index);
        }
        return picks;
    }

    /// <summary>An index drawn by percentages; -1 when they are invalid.</summary>
    [PublicAPI]
    public static int PickRandomMemberIndexWithProbability<T>(
        IReadOnlyList<T> members,
        IReadOnlyList<int> probabilities
    )
    {
        if (members.Count != probabilities.Count)
        {
            DebugController.LogWarning("Length of members and probabilities has to be equal!");
            return -1;
        }
        if (probabilities.Sum() != 100)
        {
            DebugController.LogWarning("Sum of probabilities has to be 100!");
            return -1;
        }

        int unit = probabilities.All(static probability => probability % 10 == 0) ? 10 : 1;
        var pool = new List<int>();
        for (int member = 0; member < members.Count; member++)
            pool.AddRange(Enumerable.Repeat(member, probabilities[member] / unit));
        Shuffle(pool);
        return pool[RandomNumbers.Shared.Range(0, pool.Count)];
    }

    public static void Shuffle<T>(IList<T> list)
    {
        for (int n = list.Count; n > 1; n--)
        {
            int k = RandomNumbers.Shared.Range(0, n);
            (list[k], list[n - 1]) = (list[n - 1], list[k]);
        }
    }

    [PublicAPI]
    public static T RandomEnumValue<T>()
        where T : struct, Enum
    {
        var values = Enum.GetValues<T>();
        return values[RandomNumbers.Shared.Range(0, values.Length)];
    }

    /// <summary>
    /// A random point between two circles, in units of the outer radius: multiply it by <paramref name="rOut"/>.
    /// </summary>
    public static Vector2 GetRandomPointInAnnulus(float rOut, float rIn)
    {
        float angle = RandomNumbers.Shared.Value * 6.2831855f;

        // the folded sum of two random numbers is uniform over the disc's area
        float r = RandomNumbers.Shared.Value + RandomNumbers.Shared.Value;
        if (r > 1)
            r = 2 - r;
        float hole = rIn / rOut;
        if (r < hole)
            r = hole + (rOut - rIn) / rIn * r;
        return PolarToCart(angle, r);
    }
}
