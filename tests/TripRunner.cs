namespace Marchwyn.Tests;

using System.Numerics;
using Marchwyn.AI;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Runtime;
using Marchwyn.Environment;
using Marchwyn.SwarmLogic;

/// <summary>
/// Lets a bot's army walk from one random point of the arena to the next, steered as the bots' trees steer it, to find
/// the places in which an army is caught.
/// </summary>
internal sealed class TripRunner(SwarmGroupController army)
{
    /// <summary>The largest army's longest detour takes about half of this.</summary>
    private const float MaxTripSeconds = 120;
    private const float OrderSeconds = 0.4f;
    private const float ArrivalDistance = 12;

    private readonly ActionFindClearPath steering = new();

    /// <summary>Returns a description of each trip that did not arrive.</summary>
    public List<string> Walk(int trips)
    {
        var failures = new List<string>();
        for (int i = 0; i < trips; i++)
        {
            var (start, goal) = (army.GetGroupCenter(), PickGoal());
            if (!WalkTo(goal))
                failures.Add($"{army.GetGroupBoidCount()} soldiers from {start} to {goal}: at {army.GetGroupCenter()}");
        }
        return failures;
    }

    private bool WalkTo(Vector3 goal)
    {
        for (float seconds = 0; seconds < MaxTripSeconds; seconds += OrderSeconds)
        {
            if (Vector3.Distance(army.GetGroupCenter(), goal) < ArrivalDistance)
                return true;
            army.MoveToPoint(steering.FindWaypoint(army, goal) ?? goal);
            World.Current.Advance(OrderSeconds);
        }
        return false;
    }

    private Vector3 PickGoal()
    {
        var corner = EnvironmentController.Instance.TopRightEdge;
        var random = RandomNumbers.Shared;
        while (true)
        {
            var goal = new Vector3(random.Range(-corner.X, corner.X), 0, random.Range(-corner.Z, corner.Z));
            if (NavigationMap.Current.FitsAt(goal, army.GetWholeSwarmGroupRadius()))
                return goal;
        }
    }
}
