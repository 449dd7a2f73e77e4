namespace Marchwyn.Engine.Objects;

using System.Numerics;

/// <summary>Ways from one value to another that are the same at any frame rate.</summary>
public static class Motion
{
    /// <summary>
    /// One frame of a critically damped way: it starts softly, never swings past the target and takes about so many
    /// seconds. The caller keeps the velocity from frame to frame.
    /// </summary>
    public static Vector3 Damp(Vector3 from, Vector3 to, ref Vector3 velocity, float seconds, float delta)
    {
        float pace = 2 / Math.Max(seconds, 1e-4f);
        float decay = MathF.Exp(-pace * delta);
        var off = from - to;
        var pull = (velocity + off * pace) * delta;
        velocity = (velocity - pull * pace) * decay;
        return to + (off + pull) * decay;
    }
}
