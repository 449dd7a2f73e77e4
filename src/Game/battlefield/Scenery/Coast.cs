namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>An island's outline on the ground plane.</summary>
public sealed class Coast : Component
{
    private Vector2[] points = [];

    /// <summary>The points as x z x z …, clockwise on screen.</summary>
    public List<float> Outline
    {
        set
        {
            points = new Vector2[value.Count / 2];
            for (int i = 0; i < points.Length; i++)
                points[i] = new Vector2(value[i * 2], value[i * 2 + 1]);
        }
    }

    public int Count => points.Length;

    /// <summary>A point of the outline; the index wraps around.</summary>
    public Vector2 this[int index] => points[(index + points.Length) % points.Length];

    /// <summary>The point at t on the Catmull-Rom segment from this point of the outline to the next.</summary>
    public Vector2 Interpolate(int index, float t)
    {
        var (from, to) = (this[index], this[index + 1]);
        Vector2 startTangent = (to - this[index - 1]) / 2,
            endTangent = (this[index + 2] - from) / 2;
        float t2 = t * t,
            t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * from
            + (t3 - 2 * t2 + t) * startTangent
            + (3 * t2 - 2 * t3) * to
            + (t3 - t2) * endTangent;
    }

    /// <summary>Whether a position is on the island, or within the distance of a point of its outline.</summary>
    public bool IsWithin(Vector2 position, float distance)
    {
        bool inside = false;
        for (int i = 0; i < points.Length; i++)
        {
            var (a, b) = (this[i], this[i + 1]);
            if (Vector2.DistanceSquared(a, position) < distance * distance)
                return true;
            if (
                a.Y > position.Y != b.Y > position.Y
                && position.X < (b.X - a.X) * (position.Y - a.Y) / (b.Y - a.Y) + a.X
            )
                inside = !inside;
        }
        return inside;
    }
}
