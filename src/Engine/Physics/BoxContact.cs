/*
 * Tests a rotated box on the ground plane against capsules and other shapes. UpdateGeometry
 * derives the half size, the axes and Extent from the object, and SyncWithObject must have run
 * before any test reads them. Capsules are moved into the box's own frame, where it is a plain
 * rectangle around the origin. Two boxes are compared by separating axes at their current centres,
 * and any other shape is asked to do the test itself.
 */
namespace Marchwyn.Engine.Physics;

using System.Numerics;

/// <summary>A box on the ground, rotated and scaled with its object.</summary>
public sealed class BoxContact : ContactShape
{
    private Vector2 size = Vector2.One;
    private Vector2 halfSize;
    private Vector2 axisX;

    /// <summary>Width and depth, before the object's scale.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            InvalidateGeometry();
        }
    }

    /// <summary>The axis-aligned bounds, as minimum and maximum (x, z).</summary>
    public (Vector2 Min, Vector2 Max) Bounds
    {
        get
        {
            // Not a new step, so the centre remembered for the next sweep stays untouched.
            SyncWithObject(isNewStep: false);
            return (Center - Extent, Center + Extent);
        }
    }

    /// <summary>
    /// A quarter turn from axisX. Its sign doesn't matter, as the box is symmetric about its
    /// centre.
    /// </summary>
    private Vector2 AxisZ => new(-axisX.Y, axisX.X);

    private protected override void UpdateGeometry()
    {
        var scale = Object.Scale;
        halfSize = new Vector2(size.X * Math.Abs(scale.X), size.Y * Math.Abs(scale.Z)) / 2;
        var right = Object.Right;
        axisX = Vector2.Normalize(new Vector2(right.X, right.Z));
        // If the object's right axis is vertical, nothing of it remains on the ground, and
        // normalizing a zero vector gives NaN.
        if (float.IsNaN(axisX.X))
            axisX = Vector2.UnitX;
        // The box's reach along x and z: half sizes of (1, 1) turned by 45 degrees give about
        // (1.41, 1.41).
        Extent = Vector2.Abs(axisX) * halfSize.X + Vector2.Abs(AxisZ) * halfSize.Y;
    }

    internal override bool OverlapsCapsule(Vector2 from, Vector2 to, float radius)
    {
        // work in the box's frame: subtract its own movement from the other shape's
        from = ToLocal(from + Center - SweepStart);
        // Needs no shift, as the box is at Center when the step ends. If it moves from 0 to 3 past
        // a point resting at 5, the local path runs from 5 to 2.
        to = ToLocal(to);
        // A capsule wholly inside may be too far from every edge for the distance tests below.
        if (IsInside(from) || IsInside(to))
            return true;
        float limit = radius * radius;
        Vector2 a = new(-halfSize.X, -halfSize.Y),
            b = new(halfSize.X, -halfSize.Y),
            c = halfSize,
            d = new(-halfSize.X, halfSize.Y);
        return Segments.DistanceSquared(a, b, from, to) <= limit
            || Segments.DistanceSquared(b, c, from, to) <= limit
            || Segments.DistanceSquared(c, d, from, to) <= limit
            || Segments.DistanceSquared(d, a, from, to) <= limit;
    }

    /// <summary>
    /// A shape that isn't a box must not hand the test back, or the two calls would recurse
    /// forever.
    /// </summary>
    internal override bool Overlaps(ContactShape other) =>
        other is BoxContact box ? !HasSeparatingAxis(this, box) && !HasSeparatingAxis(box, this) : other.Overlaps(this);

    private Vector2 ToLocal(Vector2 point)
    {
        var offset = point - Center;
        return new Vector2(Vector2.Dot(offset, axisX), Vector2.Dot(offset, AxisZ));
    }

    private bool IsInside(Vector2 local) => Math.Abs(local.X) <= halfSize.X && Math.Abs(local.Y) <= halfSize.Y;

    /// <summary>Whether one of the first box's axes separates the two boxes.</summary>
    private static bool HasSeparatingAxis(BoxContact a, BoxContact b)
    {
        // Touching boxes count as overlapping, since only a strictly larger distance separates
        // them.
        var offset = b.Center - a.Center;
        return Math.Abs(Vector2.Dot(offset, a.axisX)) > a.halfSize.X + b.ProjectedRadius(a.axisX)
            || Math.Abs(Vector2.Dot(offset, a.AxisZ)) > a.halfSize.Y + b.ProjectedRadius(a.AxisZ);
    }

    /// <summary>
    /// Half the length of the box's shadow on a unit direction.
    /// </summary>
    private float ProjectedRadius(Vector2 direction) =>
        Math.Abs(Vector2.Dot(axisX, direction)) * halfSize.X + Math.Abs(Vector2.Dot(AxisZ, direction)) * halfSize.Y;
}
