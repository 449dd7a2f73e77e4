namespace Marchwyn.Environment;

/// <summary>The arena: how large it is, and what stands in it.</summary>
public sealed partial class EnvironmentController : Component
{
    public static EnvironmentController Instance { get; private set; }

    /// <summary>Width and depth of the playfield around the origin.</summary>
    public Vector2 Dimension { get; set; } = new(300, 300);

    public Vector2 GetEnvironmentDimension() => Dimension;

    /// <summary>The direction back into the field for a point on or beyond its border, else zero.</summary>
    public Vector3 GetEnvironemtBorderCollisionNormal(Vector3 point)
    {
        var half = Dimension / 2;
        if (point.X >= half.X)
            return -Vector3.UnitX;
        if (point.X <= -half.X)
            return Vector3.UnitX;
        if (point.Z >= half.Y)
            return -Vector3.UnitZ;
        return point.Z <= -half.Y ? Vector3.UnitZ : Vector3.Zero;
    }

    public SceneObject[] GetSceneObstacles() => [.. Scenes.FindAllByTag("Obstacle")];

    protected override void Created() => Instance = this;
}
