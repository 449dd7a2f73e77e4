namespace Marchwyn.Environment;

using System.Numerics;
using Marchwyn.Engine;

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

    /// <summary>The way along the coast at one of its corners.</summary>
    public Vector2 Along(int index) => Vector2.Normalize(this[index + 1] - this[index - 1]);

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
