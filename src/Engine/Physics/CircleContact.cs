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
            Remeasure();
        }
    }

    public float Reach { get; private set; }

    private protected override void Measure()
    {
        var scale = Object.Scale;
        Reach = radius * Math.Max(Math.Abs(scale.X), Math.Abs(scale.Z));
        Extent = new Vector2(Reach);
    }

    internal override bool Meets(Vector2 from, Vector2 to, float reach)
    {
        float sum = Reach + reach;
        return Segments.DistanceSquared(Before, Middle, from, to) <= sum * sum;
    }

    internal override bool Touches(ContactShape other) => other.Meets(Before, Middle, Reach);
}
