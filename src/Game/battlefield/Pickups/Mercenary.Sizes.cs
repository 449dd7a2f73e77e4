namespace Marchwyn.Pickups;

public sealed partial class Mercenary
{
    private const int PhaseMilliseconds = 10_000;
    private const int MaxSeedLength = 512;

    /// <summary>The seed phase of the groups that exist when a match starts.</summary>
    private const int FirstPhase = 0;

    private (Vector3 Position, string Text)? seedPlace;

    private static int CurrentPhase => Multiplayer.Client.Time / PhaseMilliseconds;

    /// <summary>
    /// The size is seeded by room, position and the room's clock, so that all clients agree, including late joiners.
    /// </summary>
    private byte PickGroupSize(int phase)
    {
        if (seedPlace?.Position != Object.Position)
            seedPlace = (Object.Position, Object.Position.ToString());
        Span<char> seed = stackalloc char[MaxSeedLength];
        seed.TryWrite($"{Multiplayer.Client.Room?.Name} {seedPlace?.Text} {phase}", out int length);
        weightedRandom.SetRandomSeed(TextHash.Of(seed[..length]));
        return (byte)weightedRandom.Next();
    }

    private WeightedRandom<int> CreatePicker()
    {
        if (Probabilities.Count != GroupMembers.Count)
        {
            DebugController.LogWarning(
                "Probability-List must have the same Length as GroupMembers!"
                    + " - Using equal probability for random Group-Size!"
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
            DebugController.LogWarning($"{this}: all group size weights are zero, using groups of one");
        }
        // weights of any sum are accepted, so that bad tuning doesn't end a match
        return new WeightedRandom<int>(sizes, sum);
    }
}
