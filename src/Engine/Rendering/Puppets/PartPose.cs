namespace Marchwyn.Engine.Rendering.Puppets;

using System.Numerics;

/// <summary>The pose of one puppet part in one frame, relative to its drawing.</summary>
public readonly record struct PartPose(
    float Rotation,
    Vector2 Offset,
    Vector2 Scale,
    PartVisibility Visibility,
    PartOrder Order
)
{
    public static readonly PartPose Rest = new(0, Vector2.Zero, Vector2.One, PartVisibility.Default, PartOrder.Default);
}

public enum PartVisibility
{
    Default,
    Shown,
    Hidden,
}

/// <summary>Whether a part is drawn in its default order, over all others or under all others.</summary>
public enum PartOrder
{
    Under,
    Default,
    Over,
}
