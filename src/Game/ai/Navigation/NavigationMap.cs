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
        maxDistance = Math.Min(
            maxDistance,
            Math.Min(
                DistanceToBorder(position.X, heading.X, halfSize.X),
                DistanceToBorder(position.Z, heading.Z, halfSize.Y)
            )
        );
        foreach (var (obstacle, obstacleRadius) in obstacles)
        {
            var offset = obstacle - position;
            float ahead = Vector3.Dot(offset, heading);
            float combinedRadius = obstacleRadius + radius - OverlapTolerance;
            float distanceSquared = offset.LengthSquared();
            float lateralSquared = distanceSquared - ahead * ahead;
            if (ahead <= 0 || lateralSquared >= combinedRadius * combinedRadius)
                continue;
            if (distanceSquared > combinedRadius * combinedRadius)
                maxDistance = Math.Min(
                    maxDistance,
                    ahead - MathF.Sqrt(combinedRadius * combinedRadius - lateralSquared)
                );
            else if (ahead * ahead > distanceSquared * HeadOnCosine * HeadOnCosine)
                return 0;
        }
        return Math.Max(0, maxDistance);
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

    private static float DistanceToBorder(float position, float heading, float halfSize) =>
        heading == 0 ? float.PositiveInfinity : Math.Max(0, (MathF.CopySign(halfSize, heading) - position) / heading);
}
