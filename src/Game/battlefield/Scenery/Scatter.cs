namespace Marchwyn.Environment;

/// <summary>Repeatable randomness for scenery that is drawn without keeping any state.</summary>
internal static class Scatter
{
    /// <summary>A deterministic pseudo-random number from 0 to 1.</summary>
    public static float Hash01(int i, int salt)
    {
        uint bits = (uint)i * 2654435761u ^ (uint)salt * 2246822519u;
        bits = (bits ^ bits >> 15) * 2654435769u;
        return (bits >> 8) / (float)(1 << 24);
    }
}
