/*
 * Reads the contact circle's radius, multiplied by the object's X scale, and the position once on
 * creation; moving or scaling the object later leaves both values unchanged.
 */
namespace Marchwyn.Environment;

/// <summary>A static circle that swarms walk around.</summary>
public sealed class Obstacle : Component
{
    private float colliderRadius;
    private Vector3 transformPosition;

    public float GetRadius() => colliderRadius;

    public Vector3 GetPosition() => transformPosition;

    public CircleContact GetCollider() => Object.GetRequired<CircleContact>();

    protected override void Created()
    {
        colliderRadius = GetCollider().Radius * Object.Scale.X;
        transformPosition = Object.Position;
    }
}
