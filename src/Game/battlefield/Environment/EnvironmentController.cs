namespace Marchwyn.Environment;

/// <summary>The arena's size and obstacles, measured once when it is created.</summary>
public sealed class EnvironmentController : Component
{
    private Vector2 environmentDimension;
    private SceneObject[] sceneObstacles = [];
    private readonly List<Obstacle> smallObstacles = [];

    public static EnvironmentController Instance { get; private set; }

    /// <summary>The walkable area, centred on the origin.</summary>
    public BoxContact Ground { get; set; }

    public Vector3 TopRightEdge { get; private set; }
    public Vector3 BottomRightEdge { get; private set; }
    public Vector3 BottomLeftEdge { get; private set; }
    public Vector3 TopLeftEdge { get; private set; }

    private Vector2 HalfSize => environmentDimension / 2;

    public Vector2 GetEnvironmentDimension() => environmentDimension;

    public SceneObject[] GetSceneObstacles() => sceneObstacles;

    /// <summary>Trunks and stones that don't block a swarm; only its boids steer around them.</summary>
    public IReadOnlyList<Obstacle> SmallObstacles => smallObstacles;

    /// <summary>The inward normal for a point on or beyond the border, otherwise zero.</summary>
    public Vector3 GetEnvironemtBorderCollisionNormal(Vector3 point)
    {
        if (point.X >= HalfSize.X)
            return -Vector3.UnitX;
        if (point.X <= -HalfSize.X)
            return Vector3.UnitX;
        if (point.Z >= HalfSize.Y)
            return -Vector3.UnitZ;
        return point.Z <= -HalfSize.Y ? Vector3.UnitZ : Vector3.Zero;
    }

    /// <summary>The two ends of the border with this inward normal.</summary>
    public Vector2[] GetBorderLine(Vector3 borderCollisionNormal)
    {
        var (x, z) = (HalfSize.X, HalfSize.Y);
        if (borderCollisionNormal == -Vector3.UnitX)
            return [new Vector2(x, z), new Vector2(x, -z)];
        if (borderCollisionNormal == Vector3.UnitX)
            return [new Vector2(-x, z), new Vector2(-x, -z)];
        return borderCollisionNormal == -Vector3.UnitZ
            ? [new Vector2(-x, z), new Vector2(x, z)]
            : [new Vector2(-x, -z), new Vector2(x, -z)];
    }

    public Vector3 ClampPointToEnvironment(Vector3 point) =>
        new(Math.Clamp(point.X, -HalfSize.X, HalfSize.X), point.Y, Math.Clamp(point.Z, -HalfSize.Y, HalfSize.Y));

    protected override void Created()
    {
        Instance = this;
        var (min, max) = Ground.Bounds;
        environmentDimension = max - min;
        TopRightEdge = new Vector3(HalfSize.X, 0, HalfSize.Y);
        BottomRightEdge = new Vector3(HalfSize.X, 0, -HalfSize.Y);
        BottomLeftEdge = new Vector3(-HalfSize.X, 0, -HalfSize.Y);
        TopLeftEdge = new Vector3(-HalfSize.X, 0, HalfSize.Y);
        sceneObstacles = [.. Scenes.FindAllByTag("Obstacle")];
        smallObstacles.AddRange(
            Scenes.FindAllByTag("SmallObstacle").Select(static sceneObject => sceneObject.GetRequired<Obstacle>())
        );
    }
}
