namespace Marchwyn.Engine.Physics;

using System.Numerics;

/// <summary>A box on the ground, rotated and scaled with its object.</summary>
public sealed class BoxContact : ContactShape
{
    private Vector2 size = Vector2.One;
    private Vector2 half;
    private Vector2 alongX;

    /// <summary>Width and depth, before the object's scale.</summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            Remeasure();
        }
    }

    /// <summary>The axis-aligned bounds, as minimum and maximum (x, z).</summary>
    public (Vector2 Min, Vector2 Max) Bounds
    {
        get
        {
            Follow(isNewStep: false);
            return (Middle - Extent, Middle + Extent);
        }
    }

    private Vector2 AlongZ => new(-alongX.Y, alongX.X);

    private protected override void Measure()
    {
        var scale = Object.Scale;
        half = new Vector2(size.X * Math.Abs(scale.X), size.Y * Math.Abs(scale.Z)) / 2;
        var right = Object.Right;
        alongX = Vector2.Normalize(new Vector2(right.X, right.Z));
        if (float.IsNaN(alongX.X))
            alongX = Vector2.UnitX;
        Extent = Vector2.Abs(alongX) * half.X + Vector2.Abs(AlongZ) * half.Y;
    }

    internal override bool Meets(Vector2 from, Vector2 to, float reach)
    {
        // work in the box's frame: subtract its own movement from the other shape's
        from = ToOwn(from + Middle - Before);
        to = ToOwn(to);
        if (IsInside(from) || IsInside(to))
            return true;
        float limit = reach * reach;
        Vector2 a = new(-half.X, -half.Y),
            b = new(half.X, -half.Y),
            c = half,
            d = new(-half.X, half.Y);
        return Segments.DistanceSquared(a, b, from, to) <= limit
            || Segments.DistanceSquared(b, c, from, to) <= limit
            || Segments.DistanceSquared(c, d, from, to) <= limit
            || Segments.DistanceSquared(d, a, from, to) <= limit;
    }

    internal override bool Touches(ContactShape other) =>
        other is BoxContact box ? !IsApart(this, box) && !IsApart(box, this) : other.Touches(this);

    private Vector2 ToOwn(Vector2 point)
    {
        var off = point - Middle;
        return new Vector2(Vector2.Dot(off, alongX), Vector2.Dot(off, AlongZ));
    }

    private bool IsInside(Vector2 own) => Math.Abs(own.X) <= half.X && Math.Abs(own.Y) <= half.Y;

    /// <summary>Whether one of the first box's axes separates the two boxes.</summary>
    private static bool IsApart(BoxContact a, BoxContact b)
    {
        var off = b.Middle - a.Middle;
        return Math.Abs(Vector2.Dot(off, a.alongX)) > a.half.X + b.Reach(a.alongX)
            || Math.Abs(Vector2.Dot(off, a.AlongZ)) > a.half.Y + b.Reach(a.AlongZ);
    }

    private float Reach(Vector2 direction) =>
        Math.Abs(Vector2.Dot(alongX, direction)) * half.X + Math.Abs(Vector2.Dot(AlongZ, direction)) * half.Y;
}
