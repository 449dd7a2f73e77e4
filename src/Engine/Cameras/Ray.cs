namespace Marchwyn.Engine.Cameras;

using System.Numerics;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>The intersection with the ground plane; null if the ray is parallel to it or points away.</summary>
    public Vector3? IntersectGround(float height = 0)
    {
        if (Math.Abs(Direction.Y) < 1e-6f)
            return null;
        float distance = (height - Origin.Y) / Direction.Y;
        return distance < 0 ? null : Origin + Direction * distance;
    }
}
