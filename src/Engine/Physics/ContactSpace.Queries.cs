namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

public sealed partial class ContactSpace
{
    /// <summary>
    /// The shape on these layers that a camera ray hits first. Among equal heights the smallest wins, so that a coin is
    /// picked before the ground under it.
    /// </summary>
    public Hit? Pick(Ray ray, Layers layers)
    {
        if (ray.MeetGround() is not { } ground)
            return null;
        var place = new Vector2(ground.X, ground.Z);
        ContactShape? best = null;
        foreach (var shape in shapes)
        {
            shape.Follow(isNewStep: false);
            if (!layers.Has(shape.Layer) || !shape.Meets(shape.RayFoot(ray, ground), place, 0))
                continue;
            if (
                best is null
                || shape.Height > best.Height
                || (shape.Height == best.Height && shape.Extent.X < best.Extent.X)
            )
                best = shape;
        }
        return best is null ? null : new Hit(best, ground);
    }

    /// <summary>Adds all shapes on these layers that overlap a circle on the ground.</summary>
    public void FindInCircle(Vector3 middle, float radius, Layers layers, List<ContactShape> into)
    {
        var place = new Vector2(middle.X, middle.Z);
        foreach (var shape in shapes)
        {
            shape.Follow(isNewStep: false);
            if (layers.Has(shape.Layer) && shape.Meets(place, place, radius))
                into.Add(shape);
        }
    }
}
