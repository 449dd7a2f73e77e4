namespace Marchwyn.Engine.Objects;

using System.Numerics;

/// <summary>Frame-rate independent smoothing.</summary>
public static class Motion
{
    /// <summary>
    /// One step of a critically damped spring: it starts gently, doesn't overshoot and arrives in about the given time.
    /// The caller keeps the velocity between frames.
    /// </summary>
    public static Vector3 Damp(Vector3 from, Vector3 to, ref Vector3 velocity, float seconds, float delta)
    {
        float omega = 2 / Math.Max(seconds, 1e-4f);
        float decay = MathF.Exp(-omega * delta);
        var offset = from - to;
        var change = (velocity + offset * omega) * delta;
        velocity = (velocity - change * omega) * decay;
        return to + (offset + change) * decay;
    }
}
