namespace Marchwyn.Core;

public sealed class Circle
{
    public Vector2 Center { get; set; }
    public float Radius { get; set; }

    /// <summary>Overlapping or touching.</summary>
    [PublicAPI]
    public bool Intersects(Circle other)
    {
        float reach = Radius + other.Radius;
        return Vector2.DistanceSquared(Center, other.Center) <= reach * reach;
    }

    /// <summary>The other circle lies completely inside; it may touch the edge.</summary>
    [PublicAPI]
    public bool Contains(Circle other)
    {
        float margin = Radius - other.Radius;
        return margin >= 0 && Vector2.DistanceSquared(Center, other.Center) <= margin * margin;
    }
}
