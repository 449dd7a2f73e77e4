namespace Marchwyn.Engine;

using System.Numerics;

internal struct Particle
{
    public Vector3 Place;
    public Vector3 Velocity;
    public float Age;
    public float Life;
    public float Size;
    public float Angle;
    public float Spin;
    public int Picture;
}
