/*
 * Each frame sets the object's height and roll anew from the cyclic clock, measured from the local
 * position stored at creation, so no error adds up.
 */
namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Bobs and rolls an object that floats on the waves.</summary>
public sealed class WaveBobbing : Component
{
    private Vector3 restPosition;

    public float Degrees { get; set; } = 2;
    public float Rise { get; set; } = 0.25f;
    public float Seconds { get; set; } = 4.5f;

    protected override void Created() => restPosition = Object.LocalPosition;

    protected override void Frame()
    {
        float angle = Time.Cyclic / Seconds * MathF.Tau;
        Object.LocalPosition = restPosition with { Y = restPosition.Y + Rise * MathF.Sin(angle) };
        // At half the bob's rate, one full roll spans two bobs: 9 seconds by default.
        Object.LocalAngles = new Vector3(45, 0, Degrees * MathF.Sin(angle * 0.5f + 1));
    }
}
