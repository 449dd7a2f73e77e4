namespace Marchwyn.Pickups;

public sealed partial class Mercenary
{
    private const int PhaseMilliseconds = 10_000;

    /// <summary>Of the soldiers with whom a match begins.</summary>
    private const int FirstPhase = 0;

    private static int CurrentPhase => Multiplayer.Client.Time / PhaseMilliseconds;

    /// <summary>
    /// All players of a room find as many soldiers at the same place. The room's clock decides, not who stood here before:
    /// that is different for somebody who came late.
    /// </summary>
    private byte DrawSize(int phase)
    {
        weightedRandom.SetRandomSeed(TextHash.Of($"{Multiplayer.Client.Room?.Name} {Object.Position} {phase}"));
        return (byte)weightedRandom.Next();
    }

    private WeightedRandom<int> CreatePicker()
    {
        if (Probabilities.Count != GroupMembers.Count)
        {
            DebugController.LogWarning(
                "Probability-List must have the same Length as GroupMembers! - Using equal probability for random Group-Size!"
            );
            Probabilities = [.. GroupMembers.Select(_ => 100 / GroupMembers.Count)];
        }
        var sizes = Probabilities
            .Select(static (weight, i) => new WeightedRandomItem<int>(i + 1, Math.Max(0, weight)))
            .ToArray();
        int sum = sizes.Sum(static size => size.Weight);
        if (sum == 0)
        {
            sizes[0].Weight = sum = 1;
            DebugController.LogWarning($"{this}: no group size has a weight: soldiers stand alone");
        }
        // shares of any sum do: a match goes on
        return new WeightedRandom<int>(sizes, sum);
    }
}
