namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

public sealed partial class ContactSpace
{
    /// <summary>
    /// The shape on these layers that a camera ray hits first. Among equal heights the smallest wins, so that a pickup
    /// is picked before the ground under it.
    /// </summary>
    public RayHit? Pick(Ray ray, Layers layers)
    {
        if (ray.IntersectGround() is not { } ground)
            return null;
        var position = new Vector2(ground.X, ground.Z);
        ContactShape? best = null;
        foreach (var shape in shapes)
        {
            shape.SyncWithObject(isNewStep: false);
            if (!layers.Has(shape.Layer) || !shape.OverlapsCapsule(shape.RayEntryPoint(ray, ground), position, 0))
                continue;
            if (
                best is null
                || shape.Height > best.Height
                || (shape.Height == best.Height && shape.Extent.X < best.Extent.X)
            )
                best = shape;
        }
        return best is null ? null : new RayHit(best, ground);
    }

    /// <summary>Adds all shapes on these layers that overlap a circle on the ground.</summary>
    public void FindInCircle(Vector3 center, float radius, Layers layers, List<ContactShape> results)
    {
        var position = new Vector2(center.X, center.Z);
        foreach (var shape in shapes)
        {
            shape.SyncWithObject(isNewStep: false);
            if (layers.Has(shape.Layer) && shape.OverlapsCapsule(position, position, radius))
                results.Add(shape);
        }
    }
}
