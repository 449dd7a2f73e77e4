namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>What the sweep reads of a shape, copied into an array so that most pairs are rejected quickly.</summary>
internal readonly struct ContactBounds(Vector2 min, Vector2 max, ContactShape shape)
{
    public readonly Vector2 Min = min;
    public readonly Vector2 Max = max;
    private readonly Layer layer = shape.Layer;
    private readonly Layers with = shape.With;

    /// <summary>Whether the bounds overlap along z, and either shape reacts to the other.</summary>
    public bool MayTouch(in ContactBounds other) =>
        Min.Y <= other.Max.Y && other.Min.Y <= Max.Y && (with.Has(other.layer) || other.with.Has(layer));
}
