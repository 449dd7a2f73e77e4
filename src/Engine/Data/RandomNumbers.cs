namespace Marchwyn.Engine.Data;

/// <summary>
/// A random number generator (PCG32). A seed gives the same sequence on every machine and in every version, so clients
/// that share a seed stay in sync.
/// </summary>
public sealed class RandomNumbers
{
    private ulong state;

    public RandomNumbers(int seed) => Seed(seed);

    /// <summary>The default generator for gameplay.</summary>
    public static RandomNumbers Shared { get; } = new(Environment.TickCount);

    /// <summary>For particles, shakes and other visuals, so that they don't disturb the gameplay sequence.</summary>
    internal static RandomNumbers Cosmetic { get; } = new(0);

    /// <summary>A float from 0 to 1, inclusive.</summary>
    public float Value => (Next() >> 8) / (float)0xFFFFFF;

    /// <summary>Restarts the sequence from this seed.</summary>
    public void Seed(int seed)
    {
        state = (uint)seed + Increment;
        Next();
    }

    /// <summary>A float between the bounds, both inclusive.</summary>
    public float Range(float from, float to) => from + (to - from) * Value;

    /// <summary>
    /// An integer from <paramref name="from"/>, inclusive, to <paramref name="toExclusive"/>, exclusive.
    /// </summary>
    public int Range(int from, int toExclusive) =>
        toExclusive > from ? (int)(from + (long)((ulong)Next() * (ulong)((long)toExclusive - from) >> 32)) : from;

    private const ulong Increment = 1442695040888963407;

    private uint Next()
    {
        ulong old = state;
        state = old * 6364136223846793005 + Increment;
        return uint.RotateRight((uint)(((old >> 18) ^ old) >> 27), (int)(old >> 59));
    }
}
