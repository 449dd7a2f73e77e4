namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Moves at a constant speed and wraps around at the edges of an area, like the shadows of clouds.</summary>
public sealed class WrapAroundMover : Component
{
    /// <summary>Units a second along x and z.</summary>
    public Vector2 Speed { get; set; } = new(2.4f, -0.5f);

    /// <summary>Half the width and depth of the area that it crosses.</summary>
    public Vector2 Area { get; set; } = new(210, 210);

    protected override void Frame()
    {
        var position = Object.LocalPosition;
        Object.LocalPosition = new Vector3(
            Wrap(position.X + Speed.X * Time.Delta, Area.X),
            position.Y,
            Wrap(position.Z + Speed.Y * Time.Delta, Area.Y)
        );
    }

    private static float Wrap(float value, float limit) =>
        value > limit ? value - 2 * limit
        : value < -limit ? value + 2 * limit
        : value;
}
