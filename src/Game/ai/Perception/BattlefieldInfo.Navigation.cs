namespace Marchwyn.AI;

// Queries about the ground that is neither covered by an obstacle nor beyond the borders.
public sealed partial class BattlefieldInfo
{
    private const int RandomPointAttempts = 30;
    private const float MaxRandomPointShift = 1;

    /// <summary>False if there is no path, not even to a place near the target.</summary>
    public static bool CalcNavMeshPathToTarget(Vector3 position, Vector3 targetPosition, NavigationPath path)
    {
        NavigationMap.Current.FindPath(position, targetPosition, path);
        return path.Status != NavigationPath.PathStatus.Invalid;
    }

    [PublicAPI]
    public static bool GetRandomPointOnNavMesh(Vector3 center, float range, out Vector3 result)
    {
        for (int i = 0; i < RandomPointAttempts; i++)
        {
            var point = center + BotAim.GetRandomOffset(range);
            result = NavigationMap.Current.FindNearestFreePoint(point);
            if (Vector3.Distance(point, result) <= MaxRandomPointShift)
                return true;
        }
        result = default;
        return false;
    }

    /// <summary>The nearest free point; the origin if none is within twice the radius.</summary>
    [PublicAPI]
    public static Vector3 ClampPointToNavMesh(Vector3 point, float wholeSwarmRadius) =>
        IsPointOnNavMesh(point, 2 * wholeSwarmRadius)
            ? NavigationMap.Current.FindNearestFreePoint(point)
            : Vector3.Zero;

    /// <summary>Whether there is a free point within the radius.</summary>
    public static bool IsPointOnNavMesh(Vector3 point, float wholeSwarmRadius) =>
        Vector3.Distance(NavigationMap.Current.FindNearestFreePoint(point), point) <= wholeSwarmRadius;
}
