/*
 * Tests a circle on the ground plane by treating its path in a step as a capsule from SweepStart
 * to Center, which it either measures against another capsule or passes to the other shape.
 */
namespace Marchwyn.Engine.Physics;

using System.Numerics;

/// <summary>A circle on the ground, sized by its object's scale.</summary>
public sealed class CircleContact : ContactShape
{
    private float radius = 1;

    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            InvalidateGeometry();
        }
    }

    public float WorldRadius { get; private set; }

    private protected override void UpdateGeometry()
    {
        var scale = Object.Scale;
        // The larger scale wins, so it stays a circle: a radius of 1 scaled by (2, 1, 3) gives 3.
        WorldRadius = radius * Math.Max(Math.Abs(scale.X), Math.Abs(scale.Z));
        Extent = new Vector2(WorldRadius);
    }

    internal override bool OverlapsCapsule(Vector2 from, Vector2 to, float otherRadius)
    {
        float sum = WorldRadius + otherRadius;
        return Segments.DistanceSquared(SweepStart, Center, from, to) <= sum * sum;
    }

    internal override bool Overlaps(ContactShape other) => other.OverlapsCapsule(SweepStart, Center, WorldRadius);
}
