/*
 * Turns weights into a flat list in which an identifier appears once per unit of weight, so that
 * drawing one index gives a weighted result. The constructor checks the items and then fills the
 * list; Next picks an index under the lock and reads the entry there. With weights 70 and 30 and a
 * size of 100, indexes 0 to 69 hold the first identifier and 70 to 99 the second.
 */
namespace Marchwyn.Core;

/// <summary>
/// Draws identifiers by weight. The constructor throws unless the weights add up to the distribution size.
/// </summary>
public sealed class WeightedRandom<T>
    where T : notnull
{
    private const int DefaultDistributionSize = 100;

    private readonly object randomLock = new();
    private readonly List<T> weightDistribution = [];
    private readonly RandomNumbers random = new(RandomNumbers.Shared.Range(int.MinValue, int.MaxValue));

    public WeightedRandom() { }

    public WeightedRandom(IReadOnlyCollection<WeightedRandomItem<T>> items)
        : this(items, DefaultDistributionSize) { }

    public WeightedRandom(IReadOnlyCollection<WeightedRandomItem<T>> items, int distributionSize)
    {
        // Has to be set before Validate, which compares the sum of the weights with it.
        DistributionSize = distributionSize;
        Validate(items);

        _Items = [.. items];
        foreach (var item in items)
            weightDistribution.AddRange(Enumerable.Repeat(item.Identifier, Math.Max(0, item.Weight)));
        // Validate sees only the sum, while a negative weight adds no entries: 110 and -10 add up
        // to 100 but fill 110 slots, so this check throws.
        if (weightDistribution.Count != DistributionSize)
            throw new InvalidOperationException(
                $"The weight distribution list should only have a size of {DistributionSize} items."
                    + $"  It currently contains {weightDistribution.Count}"
            );
    }

    public int DistributionSize { get; set; } = DefaultDistributionSize;

    /// <summary>
    /// Draws read weightDistribution, which only the constructor fills, so replacing this list or
    /// changing a weight leaves the odds as they were.
    /// </summary>
    public List<WeightedRandomItem<T>> _Items { get; set; } = [];

    public T Next()
    {
        int index;
        lock (randomLock)
            index = random.Range(0, weightDistribution.Count);
        return weightDistribution[index];
    }

    /// <summary>Makes the following draws reproducible.</summary>
    public void SetRandomSeed(int seed) => random.Seed(seed);

    private void Validate(IReadOnlyCollection<WeightedRandomItem<T>> items)
    {
        if (items is null)
            throw new ArgumentNullException(
                nameof(items),
                "The array of WeightedRandomItem<TIdentifer> items cannot be null"
            );
        if (items.Count == 0)
            throw new ArgumentException(
                "The array of WeightedRandomItem<TIdentifer> items cannot be empty",
                nameof(items)
            );

        var seen = new HashSet<T>();
        foreach (var item in items)
        {
            if (!seen.Add(item.Identifier))
                throw new InvalidOperationException($"Duplicate identifier detected: {item.Identifier}");
        }

        int sum = items.Sum(static item => item.Weight);
        if (sum != DistributionSize)
            throw new InvalidOperationException(
                $"The weights of each item must add up to {DistributionSize}.  They currently add up to {sum}"
            );
    }
}
