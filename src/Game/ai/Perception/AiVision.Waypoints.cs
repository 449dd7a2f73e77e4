namespace Marchwyn.AI;

// Walking a path corner by corner.
public sealed partial class AiVision
{
    /// <summary>A target that moves farther than this needs a new path.</summary>
    private const float PathUpdateThreshold = 2;

    private NavigationPath? path;
    private Vector3 lastTargetPosition;
    private int waypointIndex;

    [PublicAPI]
    public NavigationPath.PathStatus GetNavMeshPathStatus() => path?.Status ?? NavigationPath.PathStatus.Invalid;

    /// <summary>Each call returns the next corner of the path to the target; the first one is the start.</summary>
    [PublicAPI]
    public Vector3 GetNextWaypointToTarget(Vector3 myPosition, Vector3 targetPos)
    {
        if (path is { Corners.Count: > 0 } && Vector3.Distance(targetPos, lastTargetPosition) <= PathUpdateThreshold)
        {
            waypointIndex = Math.Min(waypointIndex + 1, path.Corners.Count - 1);
            return path.Corners[waypointIndex];
        }
        waypointIndex = 0;
        lastTargetPosition = targetPos with { Y = 0 };
        var start = myPosition with { Y = 0 };
        path ??= new NavigationPath();
        return BattlefieldInfo.CalcNavMeshPathToTarget(start, lastTargetPosition, path) ? path.Corners[0] : start;
    }
}
