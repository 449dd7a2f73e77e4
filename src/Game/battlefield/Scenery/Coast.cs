namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>An island's outline on the ground plane.</summary>
public sealed class Coast : Component
{
    private Vector2[] points = [];

    /// <summary>Its corners as x z x z …, clockwise as seen on the screen.</summary>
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

    /// <summary>A corner; the first follows the last.</summary>
    public Vector2 this[int index] => points[(index + points.Length) % points.Length];

    /// <summary>A place on the round line through all corners, a share of the way from one to the next.</summary>
    public Vector2 Between(int index, float share)
    {
        var (from, to) = (this[index], this[index + 1]);
        Vector2 start = (to - this[index - 1]) / 2,
            end = (this[index + 2] - from) / 2;
        float t2 = share * share,
            t3 = t2 * share;
        return (2 * t3 - 3 * t2 + 1) * from + (t3 - 2 * t2 + share) * start + (3 * t2 - 2 * t3) * to + (t3 - t2) * end;
    }

    /// <summary>Whether a place lies on the island, or closer to a corner of it than a distance.</summary>
    public bool IsWithin(Vector2 place, float distance)
    {
        bool inside = false;
        for (int i = 0; i < points.Length; i++)
        {
            var (a, b) = (this[i], this[i + 1]);
            if (Vector2.DistanceSquared(a, place) < distance * distance)
                return true;
            if (a.Y > place.Y != b.Y > place.Y && place.X < (b.X - a.X) * (place.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}
