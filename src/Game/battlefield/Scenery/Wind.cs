namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Runtime;

/// <summary>
/// The wind over the island. Gusts travel across it, so that neighbouring plants bend one after the other.
/// </summary>
public static class Wind
{
    /// <summary>The current strength at a position, from about −1 to 1.</summary>
    public static float At(Vector3 position)
    {
        float phase = position.X * 0.055f + position.Z * 0.025f;
        return 0.62f * MathF.Sin(Time.Cyclic * 1.1f - phase) + 0.38f * MathF.Sin(Time.Cyclic * 2.3f - phase * 2.7f);
    }
}
