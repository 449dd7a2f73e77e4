namespace Marchwyn.Engine.Particles;

using System.Numerics;

internal struct Particle
{
    /// <summary>Where in the world its system stood when it was born.</summary>
    public Vector3 Origin;

    /// <summary>How far it has come from there: x y on the camera's plane, or x y z over the ground.</summary>
    public Vector3 Offset;

    public Vector3 Velocity;
    public float Age;
    public float Life;
    public float Size;

    /// <summary>Degrees clockwise.</summary>
    public float Angle;
    public float Spin;
    public int Picture;
}
