namespace Marchwyn.Environment;

/// <summary>The arena: how large it is, and what stands in it. Measured once, when it appears.</summary>
public sealed class EnvironmentController : Component
{
    private Vector2 environmentDimension;
    private SceneObject[] sceneObstacles = [];
    private readonly List<Obstacle> smallObstacles = [];

    public static EnvironmentController Instance { get; private set; }

    /// <summary>The field on which armies walk, around the origin.</summary>
    public BoxContact Ground { get; set; }

    public Vector3 TopRightEdge { get; private set; }
    public Vector3 BottomRightEdge { get; private set; }
    public Vector3 BottomLeftEdge { get; private set; }
    public Vector3 TopLeftEdge { get; private set; }

    private Vector2 Half => environmentDimension / 2;

    public Vector2 GetEnvironmentDimension() => environmentDimension;

    public SceneObject[] GetSceneObstacles() => sceneObstacles;

    /// <summary>Trunks and stones that stop no army: its soldiers step around them.</summary>
    public IReadOnlyList<Obstacle> SmallObstacles => smallObstacles;

    /// <summary>The direction back into the field for a point on or beyond its border, else zero.</summary>
    public Vector3 GetEnvironemtBorderCollisionNormal(Vector3 point)
    {
        if (point.X >= Half.X)
            return -Vector3.UnitX;
        if (point.X <= -Half.X)
            return Vector3.UnitX;
        if (point.Z >= Half.Y)
            return -Vector3.UnitZ;
        return point.Z <= -Half.Y ? Vector3.UnitZ : Vector3.Zero;
    }

    /// <summary>The two ends of a border, told by the direction that leads inwards from it.</summary>
    public Vector2[] GetBorderLine(Vector3 borderCollisionNormal)
    {
        var (x, z) = (Half.X, Half.Y);
        if (borderCollisionNormal == -Vector3.UnitX)
            return [new Vector2(x, z), new Vector2(x, -z)];
        if (borderCollisionNormal == Vector3.UnitX)
            return [new Vector2(-x, z), new Vector2(-x, -z)];
        return borderCollisionNormal == -Vector3.UnitZ
            ? [new Vector2(-x, z), new Vector2(x, z)]
            : [new Vector2(-x, -z), new Vector2(x, -z)];
    }

    public Vector3 ClampPointToEnvironment(Vector3 point) =>
        new(Math.Clamp(point.X, -Half.X, Half.X), point.Y, Math.Clamp(point.Z, -Half.Y, Half.Y));

    protected override void Created()
    {
        Instance = this;
        var (min, max) = Ground.Bounds;
        environmentDimension = max - min;
        TopRightEdge = new Vector3(Half.X, 0, Half.Y);
        BottomRightEdge = new Vector3(Half.X, 0, -Half.Y);
        BottomLeftEdge = new Vector3(-Half.X, 0, -Half.Y);
        TopLeftEdge = new Vector3(-Half.X, 0, Half.Y);
        sceneObstacles = [.. Scenes.FindAllByTag("Obstacle")];
        smallObstacles.AddRange(Scenes.FindAllByTag("SmallObstacle").Select(static thing => thing.Need<Obstacle>()));
    }
}
