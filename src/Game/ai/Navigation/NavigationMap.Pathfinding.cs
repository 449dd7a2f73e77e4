namespace Marchwyn.AI;

// Paths around obstacles, on a grid of cells.
public sealed partial class NavigationMap
{
    private const float CellSize = 5;
    private const int Unvisited = -1;

    /// <summary>Keeps a point at an obstacle's rim from being rounded into the obstacle.</summary>
    private const float RimGap = 0.01f;

    private int columns,
        rows;

    /// <summary>Per cell, the radius of the largest army that fits at its centre.</summary>
    private float[] clearance = [];

    // buffers of the breadth-first search
    private int[] cameFrom = [],
        queue = [];

    /// <summary>The next waypoint towards the goal; the goal itself when the straight path is clear.</summary>
    public Vector3 FindNextWaypoint(Vector3 from, Vector3 to, float radius)
    {
        if (IsPathClear(from, to, radius))
            return to;
        int start = CellAt(from),
            cell = Search(start, to, radius - OverlapTolerance);
        // between circles that let the army in, but leave no wide cell next to it, the only way is back
        if (cell == start)
            return clearance[start] < radius - OverlapTolerance ? FindNearestFreePoint(from, radius) : to;
        // an army that is boxed in has no clear line to any cell of the path, and gets the first one
        while (cameFrom[cell] != start && !IsPathClear(from, CellCenter(cell), radius))
            cell = cameFrom[cell];
        return CellCenter(cell);
    }

    /// <summary>Finds the corners of the path for a small army.</summary>
    public void FindPath(Vector3 from, Vector3 to, NavigationPath path)
    {
        path.Corners.Clear();
        path.Status = NavigationPath.PathStatus.Invalid;
        if (!FitsAt(from, OverlapTolerance) || !FitsAt(to, OverlapTolerance))
            return;
        path.Corners.Add(from);
        // each corner is nearer, so there can't be more of them than cells
        while (from != to && path.Corners.Count <= clearance.Length)
        {
            var next = FindNextWaypoint(from, to, OverlapTolerance);
            if (next == from || !IsPathClear(from, next, OverlapTolerance))
                break;
            path.Corners.Add(from = next);
        }
        path.Status = from == to ? NavigationPath.PathStatus.Complete : NavigationPath.PathStatus.Partial;
    }

    /// <summary>The nearest point of the arena that no obstacle covers.</summary>
    public Vector3 FindNearestFreePoint(Vector3 position)
    {
        var point = arena.ClampPointToEnvironment(position with { Y = 0 });
        if (FitsAt(point, OverlapTolerance))
            return point;
        var nearest = FindNearestFreePoint(point, 0);
        foreach (var (obstacle, radius) in obstacles)
        {
            var rim = obstacle + (point - obstacle).NormalizedOrZero() * (radius + RimGap);
            if (
                Vector3.DistanceSquared(rim, point) < Vector3.DistanceSquared(nearest, point)
                && FitsAt(rim, OverlapTolerance)
            )
                nearest = rim;
        }
        return nearest;
    }

    /// <summary>The centre of the nearest cell in which an army of this radius fits.</summary>
    public Vector3 FindNearestFreePoint(Vector3 position, float radius)
    {
        var nearest = position;
        float nearestDistance = float.PositiveInfinity;
        for (int cell = 0; cell < clearance.Length; cell++)
        {
            float distance = Vector3.DistanceSquared(CellCenter(cell), position);
            if (clearance[cell] >= radius && distance < nearestDistance)
                (nearest, nearestDistance) = (CellCenter(cell), distance);
        }
        return nearest;
    }

    private bool IsPathClear(Vector3 from, Vector3 to, float radius)
    {
        var offset = to - from;
        float distance = offset.Length();
        return distance == 0 || GetFreeDistance(from, offset / distance, distance, radius) >= distance - 0.01f;
    }

    /// <summary>Breadth-first search from the start; returns the reachable cell nearest to the goal.</summary>
    private int Search(int start, Vector3 goal, float radius)
    {
        int target = CellAt(goal),
            nearest = start,
            queued = 0;
        float nearestDistance = float.PositiveInfinity;
        Array.Fill(cameFrom, Unvisited);
        cameFrom[start] = start;
        queue[queued++] = start;
        for (int next = 0; next < queued && nearest != target; next++)
        {
            int cell = queue[next];
            float distance = Vector3.DistanceSquared(CellCenter(cell), goal);
            if (distance < nearestDistance)
                (nearest, nearestDistance) = (cell, distance);
            int column = cell % columns,
                row = cell / columns;
            for (int z = Math.Max(0, row - 1); z <= Math.Min(rows - 1, row + 1); z++)
            {
                for (int x = Math.Max(0, column - 1); x <= Math.Min(columns - 1, column + 1); x++)
                {
                    int neighbour = z * columns + x;
                    // an army that was pushed into a narrow cell may leave it through wider ones
                    if (
                        cameFrom[neighbour] != Unvisited
                        || (clearance[neighbour] < radius && clearance[neighbour] <= clearance[cell])
                    )
                        continue;
                    cameFrom[neighbour] = cell;
                    queue[queued++] = neighbour;
                }
            }
        }
        return nearest;
    }

    private void BuildGrid()
    {
        columns = (int)(halfSize.X * 2 / CellSize) + 1;
        rows = (int)(halfSize.Y * 2 / CellSize) + 1;
        clearance = new float[columns * rows];
        cameFrom = new int[clearance.Length];
        queue = new int[clearance.Length];
        for (int cell = 0; cell < clearance.Length; cell++)
        {
            clearance[cell] = float.PositiveInfinity;
            foreach (var (obstacle, radius) in obstacles)
                clearance[cell] = Math.Min(clearance[cell], Vector3.Distance(CellCenter(cell), obstacle) - radius);
        }
    }

    private int CellAt(Vector3 position) =>
        Math.Clamp((int)MathF.Round((position.Z + halfSize.Y) / CellSize), 0, rows - 1) * columns
        + Math.Clamp((int)MathF.Round((position.X + halfSize.X) / CellSize), 0, columns - 1);

    private Vector3 CellCenter(int cell) =>
        new(cell % columns * CellSize - halfSize.X, 0, cell / columns * CellSize - halfSize.Y);
}
