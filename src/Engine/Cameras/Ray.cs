namespace Marchwyn.Engine.Cameras;

using System.Numerics;

/// <summary>A straight line into the world.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>Where it meets the ground plane; null when it runs along it or away from it.</summary>
    public Vector3? MeetGround(float height = 0)
    {
        if (Math.Abs(Direction.Y) < 1e-6f)
            return null;
        float distance = (height - Origin.Y) / Direction.Y;
        return distance < 0 ? null : Origin + Direction * distance;
    }
}
