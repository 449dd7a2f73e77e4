namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Runtime;

/// <summary>The breeze over the island: gusts wander across it, so that neighbours lean one after the other.</summary>
public static class Wind
{
    /// <summary>How strongly it blows at a place now, from about −1 to 1.</summary>
    public static float At(Vector3 place)
    {
        float way = place.X * 0.055f + place.Z * 0.025f;
        return 0.62f * MathF.Sin(Time.Now * 1.1f - way) + 0.38f * MathF.Sin(Time.Now * 2.3f - way * 2.7f);
    }
}
