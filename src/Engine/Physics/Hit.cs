namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Objects;

/// <summary>What a ray met, and the point of the ground below it.</summary>
public readonly record struct Hit(ContactShape Shape, Vector3 Point)
{
    public SceneObject Object => Shape.Object;
}
