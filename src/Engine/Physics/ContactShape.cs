namespace Marchwyn.Engine.Physics;

using System.Numerics;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Objects;

/// <summary>
/// A trigger area on the ground plane. Components on its object that implement <see cref="IContactEntered"/>,
/// <see cref="IContactStaying"/> or <see cref="IContactLeft"/> are notified, even disabled ones.
/// </summary>
public abstract class ContactShape : Component
{
    private int cachedPoseVersion = -1;
    private bool isGeometryValid;
    private Vector2? lastStepCenter;

    /// <summary>The layers that it reacts to. If either shape lists the other's layer, both are notified.</summary>
    public Layers With { get; set; }

    /// <summary>
    /// Tests the whole path of a step, for shapes that move farther per step than their width. Box against box is never
    /// swept.
    /// </summary>
    public bool IsSwept { get; set; }

    /// <summary>The height above the ground, for picking upright objects.</summary>
    public float Height { get; set; }

    internal static long LastId { get; set; }

    /// <summary>A unique, increasing id, assigned each time the shape is enabled.</summary>
    internal long Id { get; private set; }

    internal Layer Layer { get; private set; }

    /// <summary>The centre on the ground plane, as (x, z).</summary>
    internal Vector2 Center { get; private set; }

    /// <summary>
    /// The centre one step ago for swept shapes; the current centre for others, and for queries between steps.
    /// </summary>
    internal Vector2 SweepStart { get; private set; }

    /// <summary>The half size of the axis-aligned bounds.</summary>
    internal Vector2 Extent { get; private protected set; }

    /// <summary>The axis-aligned bounds of its path in this step.</summary>
    internal ContactBounds StepBounds =>
        new(Vector2.Min(Center, SweepStart) - Extent, Vector2.Max(Center, SweepStart) + Extent, this);

    protected internal override void Enabled()
    {
        Id = ++LastId;
        isGeometryValid = false;
        lastStepCenter = null;
        Object.World.Contacts.Add(this);
    }

    protected internal override void Disabled() => Object.World.Contacts.Remove(this);

    /// <summary>Call after a dimension has changed.</summary>
    protected void InvalidateGeometry() => isGeometryValid = false;

    /// <summary>Updates position and size from the object. Called once per step, and before queries.</summary>
    internal void SyncWithObject(bool isNewStep)
    {
        Layer = Object.Layer;
        if (!isGeometryValid || cachedPoseVersion != Object.PoseVersion)
        {
            var center = Object.Position;
            cachedPoseVersion = Object.PoseVersion;
            Center = new Vector2(center.X, center.Z);
            UpdateGeometry();
            isGeometryValid = true;
        }
        SweepStart = isNewStep && IsSwept ? lastStepCenter ?? Center : Center;
        if (isNewStep)
            lastStepCenter = Center;
    }

    private protected abstract void UpdateGeometry();

    /// <summary>Whether the shape overlaps a capsule with this axis and radius.</summary>
    internal abstract bool OverlapsCapsule(Vector2 from, Vector2 to, float radius);

    /// <summary>Whether the two shapes overlap anywhere along their paths in this step.</summary>
    internal abstract bool Overlaps(ContactShape other);

    /// <summary>The ray's ground point if it hits this shape; otherwise null.</summary>
    [PublicAPI]
    public Vector3? Raycast(Ray ray)
    {
        SyncWithObject(isNewStep: false);
        return
            ray.IntersectGround() is { } ground
            && OverlapsCapsule(RayEntryPoint(ray, ground), new Vector2(ground.X, ground.Z), 0)
            ? ground
            : null;
    }

    /// <summary>
    /// The (x, z) at which the ray descends to the shape's height; from there on it can hit the shape's side.
    /// </summary>
    internal Vector2 RayEntryPoint(Ray ray, Vector3 ground)
    {
        var top = Height > 0 ? ray.IntersectGround(Height) ?? ground : ground;
        return new Vector2(top.X, top.Z);
    }
}
