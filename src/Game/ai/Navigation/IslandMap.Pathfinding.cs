namespace Marchwyn.AI;

/// <summary>Ways around things, over a grid of fields.</summary>
public sealed partial class IslandMap
{
    private const float FieldSize = 5;
    private const int Unseen = -1;

    private int columns,
        rows;

    /// <summary>The radius of the largest army that can stand in the middle of each field.</summary>
    private float[] room = [];

    // of the search under way; each field knows the one from which it was reached
    private int[] reachedFrom = [],
        queue = [];

    /// <summary>Where to walk first to get there: the place itself, when nothing lies between.</summary>
    public Vector3 FindNextStop(Vector3 from, Vector3 to, float radius)
    {
        if (IsFree(from, to, radius))
            return to;
        int start = FieldAt(from),
            field = Search(start, to, radius - Grazing);
        if (field == start)
            return to;
        // whoever is squeezed in sees no free way at all: then the first field of it
        while (reachedFrom[field] != start && !IsFree(from, MiddleOf(field), radius))
            field = reachedFrom[field];
        return MiddleOf(field);
    }

    private bool IsFree(Vector3 from, Vector3 to, float radius)
    {
        var way = to - from;
        float distance = way.Length();
        return distance == 0 || RoomAhead(from, way / distance, distance, radius) >= distance - 0.01f;
    }

    /// <summary>Spreads out from the start until it meets the goal; returns the field that comes nearest to it.</summary>
    private int Search(int start, Vector3 goal, float radius)
    {
        int target = FieldAt(goal),
            nearest = start,
            seen = 0;
        float nearestDistance = float.PositiveInfinity;
        Array.Fill(reachedFrom, Unseen);
        reachedFrom[start] = start;
        queue[seen++] = start;
        for (int next = 0; next < seen && nearest != target; next++)
        {
            int field = queue[next];
            float distance = Vector3.DistanceSquared(MiddleOf(field), goal);
            if (distance < nearestDistance)
                (nearest, nearestDistance) = (field, distance);
            int column = field % columns,
                row = field / columns;
            for (int z = Math.Max(0, row - 1); z <= Math.Min(rows - 1, row + 1); z++)
            {
                for (int x = Math.Max(0, column - 1); x <= Math.Min(columns - 1, column + 1); x++)
                {
                    int neighbour = z * columns + x;
                    // whoever was pushed into a narrow place may leave it by wider ones
                    if (
                        reachedFrom[neighbour] != Unseen
                        || (room[neighbour] < radius && room[neighbour] <= room[field])
                    )
                        continue;
                    reachedFrom[neighbour] = field;
                    queue[seen++] = neighbour;
                }
            }
        }
        return nearest;
    }

    private void Measure()
    {
        columns = (int)(half.X * 2 / FieldSize) + 1;
        rows = (int)(half.Y * 2 / FieldSize) + 1;
        room = new float[columns * rows];
        reachedFrom = new int[room.Length];
        queue = new int[room.Length];
        for (int field = 0; field < room.Length; field++)
        {
            room[field] = float.PositiveInfinity;
            foreach (var (rock, radius) in rocks)
                room[field] = Math.Min(room[field], Vector3.Distance(MiddleOf(field), rock) - radius);
        }
    }

    private int FieldAt(Vector3 place) =>
        Math.Clamp((int)MathF.Round((place.Z + half.Y) / FieldSize), 0, rows - 1) * columns
        + Math.Clamp((int)MathF.Round((place.X + half.X) / FieldSize), 0, columns - 1);

    private Vector3 MiddleOf(int field) =>
        new(field % columns * FieldSize - half.X, 0, field / columns * FieldSize - half.Y);
}
