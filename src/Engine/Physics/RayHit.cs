namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>The shape that a ray hit, and the ray's point on the ground.</summary>
public readonly record struct RayHit(ContactShape Shape, Vector3 Point)
{
    public SceneObject Object => Shape.Object;
}
