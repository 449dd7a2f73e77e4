/*
 * Pairs an identifier with the integer weight that WeightedRandom expands into that many entries.
 */
namespace Marchwyn.Core;

public sealed class WeightedRandomItem<T>
{
    public WeightedRandomItem() { }

    public WeightedRandomItem(T identifier, int weight)
    {
        Identifier = identifier;
        Weight = weight;
    }

    public T Identifier { get; set; }
    public int Weight { get; set; }
}
