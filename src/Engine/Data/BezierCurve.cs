namespace Marchwyn.Engine.Data;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>A cubic Bézier curve in its object's local space, with a parameter from 0 to 1.</summary>
public sealed class BezierCurve : Component
{
    public Vector2 Start { get; set; }
    public Vector2 Control1 { get; set; }
    public Vector2 Control2 { get; set; }
    public Vector2 End { get; set; }

    public Vector2 GetPoint(float t)
    {
        float u = 1 - t;
        return u * u * u * Start + 3 * u * u * t * Control1 + 3 * u * t * t * Control2 + t * t * t * End;
    }

    /// <summary>The derivative of <see cref="GetPoint"/>.</summary>
    public Vector2 GetVelocity(float t)
    {
        float u = 1 - t;
        return 3 * u * u * (Control1 - Start) + 6 * u * t * (Control2 - Control1) + 3 * t * t * (End - Control2);
    }
}
