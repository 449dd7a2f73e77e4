/*
 * Computes height and roll afresh each frame from the time and the rest position, so no error
 * builds up, but other changes to the local position or angles are overwritten.
 */
namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Rises, sinks and rolls with the waves.</summary>
public sealed class Rocking : Component
{
    private Vector3 rest;

    public float Degrees { get; set; } = 2;
    public float Rise { get; set; } = 0.25f;
    public float Seconds { get; set; } = 4.5f;

    protected override void Created() => rest = Object.LocalPosition;

    protected override void Frame()
    {
        float turn = Time.Now / Seconds * MathF.Tau;
        Object.LocalPosition = rest with { Y = rest.Y + Rise * MathF.Sin(turn) };
        // The roll runs at half the rate of the rise, 9 seconds against 4.5 by default.
        Object.LocalAngles = new Vector3(45, 0, Degrees * MathF.Sin(turn * 0.5f + 1));
    }
}
