namespace Marchwyn.Engine.Data;

/// <summary>
/// Random numbers (PCG32). The same seed gives the same numbers on every machine and in every later version,
/// so clients that agree on a seed agree on what follows.
/// </summary>
public sealed class RandomNumbers
{
    private ulong state;

    public RandomNumbers(int seed) => Seed(seed);

    /// <summary>The generator for everything that needs none of its own.</summary>
    public static RandomNumbers Shared { get; } = new(Environment.TickCount);

    /// <summary>For sparks, shakes and other things that only have to look random: they use up none of the game's numbers.</summary>
    internal static RandomNumbers Looks { get; } = new(0);

    /// <summary>From 0 to 1, both ends included.</summary>
    public float Value => (Next() >> 8) / (float)0xFFFFFF;

    /// <summary>Begins anew as if made with this seed.</summary>
    public void Seed(int seed)
    {
        state = (uint)seed + Increment;
        Next();
    }

    /// <summary>A real number from one end to the other, both included.</summary>
    public float Range(float from, float to) => from + (to - from) * Value;

    /// <summary>A whole number from <paramref name="from"/> up to, but never, <paramref name="below"/>.</summary>
    public int Range(int from, int below) =>
        below > from ? (int)(from + (long)((ulong)Next() * (ulong)((long)below - from) >> 32)) : from;

    private const ulong Increment = 1442695040888963407;

    private uint Next()
    {
        ulong old = state;
        state = old * 6364136223846793005 + Increment;
        return uint.RotateRight((uint)(((old >> 18) ^ old) >> 27), (int)(old >> 59));
    }
}
