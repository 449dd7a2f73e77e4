namespace Marchwyn.Engine.Particles;

using System.Numerics;

internal struct Particle
{
    /// <summary>The emitter's world position when the particle spawned.</summary>
    public Vector3 Origin;

    /// <summary>The offset from the origin: x y on the camera's plane, or x y z over the ground.</summary>
    public Vector3 Offset;

    public Vector3 Velocity;
    public float Age;
    public float Lifetime;
    public float Size;

    /// <summary>Degrees clockwise.</summary>
    public float Angle;
    public float Spin;
    public int SpriteIndex;
}
