namespace Marchwyn.Environment;

/// <summary>Swarms walk around it.</summary>
public sealed partial class Obstacle : Component
{
    public float GetRadius() => Get<CircleContact>()?.Reach ?? 0;

    public Vector3 GetPosition() => Object.Position;
}
