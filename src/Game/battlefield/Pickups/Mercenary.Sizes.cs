namespace Marchwyn.Pickups;

public sealed partial class Mercenary
{
    private WeightedRandom<int> CreatePicker()
    {
        if (Probabilities.Count != GroupMembers.Count)
        {
            DebugController.LogWarning(
                "Probability-List must have the same Length as GroupMembers! - Using equal probability for random Group-Size!");
            Probabilities = [.. GroupMembers.Select(_ => 100 / GroupMembers.Count)];
        }
        var sizes = Probabilities.Select(static (weight, i) => new WeightedRandomItem<int>(i + 1, Math.Max(0, weight))).ToArray();
        int sum = sizes.Sum(static size => size.Weight);
        if (sum == 0)
        {
            sizes[0].Weight = sum = 1;
            DebugController.LogWarning($"{this}: no group size has a weight: soldiers stand alone");
        }
        // shares of any sum do: a match goes on
        var picker = new WeightedRandom<int>(sizes, sum);
        // all players of a room find as many soldiers at the same place
        picker.SetRandomSeed(TextHash.Of($"{Multiplayer.Client.Room?.Name} {Object.Position}"));
        return picker;
    }
}
