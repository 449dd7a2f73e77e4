namespace Marchwyn.AI;

/// <summary>
/// The arena's obstacles and borders, for navigation: how far an army can walk straight, and a path around what blocks
/// it. Small armies fit where large ones don't.
/// </summary>
public sealed partial class NavigationMap
{
    /// <summary>How far an army may overlap an obstacle and still slide past it.</summary>
    private const float OverlapTolerance = 1.5f;

    /// <summary>
    /// An obstacle that the army already touches blocks it only when the cosine of the approach angle is above this.
    /// </summary>
    private const float HeadOnCosine = 0.5f;

    private static NavigationMap? cached;

    private readonly EnvironmentController arena;
    private readonly Vector2 halfSize;
    private readonly (Vector3 Position, float Radius)[] obstacles;

    private NavigationMap(EnvironmentController arena)
    {
        this.arena = arena;
        halfSize = arena.GetEnvironmentDimension() / 2;
        obstacles =
        [
            .. arena
                .GetSceneObstacles()
                .Select(static sceneObject => sceneObject.Get<Obstacle>())
                .OfType<Obstacle>()
                .Select(static obstacle => (obstacle.GetPosition(), obstacle.GetRadius())),
        ];
        BuildGrid();
    }

    /// <summary>Built on first use in each arena.</summary>
    public static NavigationMap Current =>
        cached is { } map && map.arena == EnvironmentController.Instance
            ? map
            : cached = new(EnvironmentController.Instance);

    /// <summary>How far an army of this radius can walk along the heading, up to the maximum.</summary>
    public float GetFreeDistance(Vector3 position, Vector3 heading, float maxDistance, float radius)
    {
        maxDistance = Math.Min(maxDistance, DistanceToBorder(position, heading));
        foreach (var (obstacle, obstacleRadius) in obstacles)
            maxDistance = Math.Min(
                maxDistance,
                DistanceToCircle(obstacle - position, heading, obstacleRadius + radius - OverlapTolerance)
            );
        return Math.Max(0, maxDistance);
    }

    /// <summary>The place at the far end of the heading where an army of this radius fits.</summary>
    public Vector3 FindFarPoint(Vector3 position, Vector3 heading, float radius) =>
        heading == Vector3.Zero
            ? position
            : FindNearestFreePoint(position + heading * DistanceToBorder(position, heading), radius);

    /// <summary>
    /// How far a point can walk along the heading before it enters a circle at this offset. From within the circle it
    /// may go anywhere but towards the centre.
    /// </summary>
    internal static float DistanceToCircle(Vector3 offset, Vector3 heading, float radius)
    {
        float ahead = Vector3.Dot(offset, heading);
        float distanceSquared = offset.LengthSquared();
        float lateralSquared = distanceSquared - ahead * ahead;
        if (ahead <= 0 || lateralSquared >= radius * radius)
            return float.PositiveInfinity;
        if (distanceSquared > radius * radius)
            return ahead - MathF.Sqrt(radius * radius - lateralSquared);
        return ahead * ahead > distanceSquared * HeadOnCosine * HeadOnCosine ? 0 : float.PositiveInfinity;
    }

    /// <summary>Whether an army of this radius fits at the position.</summary>
    public bool FitsAt(Vector3 position, float radius)
    {
        foreach (var (obstacle, obstacleRadius) in obstacles)
        {
            if (Vector3.Distance(obstacle, position) < obstacleRadius + radius - OverlapTolerance)
                return false;
        }
        return arena.ClampPointToEnvironment(position) == position;
    }

    private float DistanceToBorder(Vector3 position, Vector3 heading) =>
        Math.Min(
            DistanceToBorder(position.X, heading.X, halfSize.X),
            DistanceToBorder(position.Z, heading.Z, halfSize.Y)
        );

    private static float DistanceToBorder(float position, float heading, float halfSize) =>
        heading == 0 ? float.PositiveInfinity : Math.Max(0, (MathF.CopySign(halfSize, heading) - position) / heading);
}
